package com.tavro.pet;

import android.os.Bundle;
import androidx.activity.EdgeToEdge;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    /** Pages reach under the phone's bars on every Android version: from 16 on, there is no other way. */
    @Override
    protected void onCreate(Bundle savedInstanceState) {
        // Android has ended the app in the background: the link that once started it has not been tapped again
        if (savedInstanceState != null) getIntent().setData(null);
        super.onCreate(savedInstanceState);
        EdgeToEdge.enable(this);
    }
}
