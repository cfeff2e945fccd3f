import Capacitor

/// Shows the app's pages. A swipe from the left edge closes the page on top, as in other apps.
class BridgeViewController: CAPBridgeViewController {

    override func capacitorDidLoad() {
        super.capacitorDidLoad()
        webView?.allowsBackForwardNavigationGestures = true
    }
}
