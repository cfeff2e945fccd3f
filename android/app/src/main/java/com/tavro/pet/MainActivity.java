package com.tavro.pet;

import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {}
