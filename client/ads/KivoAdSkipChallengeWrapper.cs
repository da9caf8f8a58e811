/*
 * Adds a mission check to the loading conditions of the base wrapper. Init subscribes to the
 * missions manager, whose events update _isSkipMissionEnabled through Follow. While that flag is
 * false, IsLoadingConditionsMeet also blocks the base class's own triggers, such as a game mode
 * start or a profile update.
 */
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Missions;

namespace Ads;

/// <summary>Preloads the ads that let the player skip a mission, but only while there is a mission to skip.</summary>
public sealed class KivoAdSkipChallengeWrapper() : KivoAdTypeWrapper(KivoAdType.SkipChallenge)
{
    private KivoMissionsManager? _missionsManager;
    private bool _isSkipMissionEnabled;

    public override void Init(MobileAdsAPI mobileAds)
    {
        // Must come before the binding, because the base method calls the overridden Release,
        // which would remove the new hooks and clear the flag.
        base.Init(mobileAds);
        BindToMissionManagerHooks();
    }

    public override void Release()
    {
        if (_missionsManager is { } missions)
        {
            missions.NewMissionEvent -= OnNewMissionEvent;
            missions.MissionsInitializedEvent -= OnMissionsInitialized;
        }
        _missionsManager = null;
        _isSkipMissionEnabled = false;
        base.Release();
    }

    protected override bool IsLoadingConditionsMeet() => _isSkipMissionEnabled && base.IsLoadingConditionsMeet();

    private void BindToMissionManagerHooks()
    {
        if (IMissionsManager.TryGetInstance is not KivoMissionsManager missions)
            return;
        _missionsManager = missions;
        missions.NewMissionEvent += OnNewMissionEvent;
        // Only sets the flag here. Loading waits for a later trigger.
        if (missions.IsInitialized)
            _isSkipMissionEnabled = missions.HaskippableMissions();
        else
            missions.MissionsInitializedEvent += OnMissionsInitialized;
    }

    private void OnMissionsInitialized() => Follow(_missionsManager?.HaskippableMissions() == true);

    /// <summary>
    /// A new mission that can't be skipped doesn't stop loading while another one can.
    /// </summary>
    private void OnNewMissionEvent(IMission mission) =>
        Follow(_missionsManager is { } missions && (missions.IsMissionSkippable(mission) || missions.HaskippableMissions()));

    private void Follow(bool isSkippable)
    {
        // Set first, because TryRegisterAdsForLoading reads it through IsLoadingConditionsMeet. A
        // change to false leaves loaded ads in place.
        _isSkipMissionEnabled = isSkippable;
        if (isSkippable)
            TryRegisterAdsForLoading();
    }
}
