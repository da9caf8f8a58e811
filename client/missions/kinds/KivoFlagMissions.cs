using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Kivo.Missions;

/// <summary>Requires watching the video for the free daily part.</summary>
public sealed class KivoOpenFreePackMission : MenuFlagMission
{
    private KivoAdData? _gift;

    public override string GenerateMissionDetailsString() => "Get the daily free part";

    protected override void SetSubscribed(bool isOn)
    {
        if (_gift is { } former)
            former.AdCompleted -= Finish;
        _gift = isOn ? KivoPlayerProfile.Current?.AdsProfile.DailyGiftAd : null;
        if (_gift is { } gift)
            gift.AdCompleted += Finish;
    }
}

/// <summary>Requires finishing the research of a blueprint early instead of waiting for it. This costs tickets, except for beginners.</summary>
public sealed class KivoPerformRndFastTrackMission : MenuFlagMission
{
    public override string GenerateMissionDetailsString() => "Fast Track a lootbox";

    protected override void SetSubscribed(bool isOn)
    {
        ResearchSlot.FastTrackFinishedEvent -= OnFastTrackFinished;
        if (isOn)
            ResearchSlot.FastTrackFinishedEvent += OnFastTrackFinished;
    }

    private void OnFastTrackFinished(bool success, ResearchSlot slot)
    {
        if (success)
            Finish();
    }
}

/// <summary>Requires upgrading a part. Also counts if the player closes the menu before the backend responds.</summary>
public sealed class KivoUpgradeRnDPartMission : MenuFlagMission
{
    public override string GenerateMissionDetailsString() => "Upgrade a RnD part";

    protected override void SetSubscribed(bool isOn)
    {
        RnDUpgradeMenu.PartUpgradedEvent -= OnPartUpgraded;
        if (isOn)
            RnDUpgradeMenu.PartUpgradedEvent += OnPartUpgraded;
    }

    private void OnPartUpgraded(PerformancePart part, int count) => Finish();
}
