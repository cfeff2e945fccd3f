package com.tavro.pet;

import android.content.Intent;
import android.os.Bundle;
import androidx.activity.EdgeToEdge;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    /** Pages reach under the phone's bars on every Android version: from 16 on, there is no other way. */
    @Override
    protected void onCreate(Bundle savedInstanceState) {
        // Android has ended the app in the background, or the user opens it from the list of recent apps: the link that once
        // started it has not been tapped again
        boolean isRecent = (getIntent().getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        if (savedInstanceState != null || isRecent) getIntent().setData(null);
        super.onCreate(savedInstanceState);
        EdgeToEdge.enable(this);
    }
}
