namespace Ads;

/// <summary>For developers: starts whatever shows adverts without waiting for a player, and opens the page of a network's own tests.</summary>
public sealed class DebugAds : DebugPanel
{
    private protected override void Fill(DeveloperWindow window) => window.Buttons(1, ("Test suite", static () => AdsManager.TryGetInstance?.OpenMediationTestSuite()));

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        AdsManager.InitializeManager();
    }
}
