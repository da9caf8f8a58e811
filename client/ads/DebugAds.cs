namespace Ads;

/// <summary>Developer panel that starts the ad providers without waiting for a sign-in, and opens the network's test page.</summary>
public sealed class DebugAds : DebugPanel
{
    private protected override void Fill(DeveloperWindow window) => window.Buttons(1, ("Test suite", static () => AdsManager.TryGetInstance?.OpenMediationTestSuite()));

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        AdsManager.InitializeManager();
    }
}
