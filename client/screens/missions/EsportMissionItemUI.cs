using System.Globalization;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Missions;

namespace Zorvik.Kivo.Missions.UI;

/// <summary>The card of the current e-sports mission. These missions are unlocked by the elite league.</summary>
public sealed class EsportMissionItemUI : MissionItemUI
{
    [Authored]
    internal SceneObject _lockedContainer = null!;

    [Authored]
    internal SceneObject _currencyRewardsContainer = null!;

    [Authored]
    internal SceneObject _xpRewardsContainer = null!;

    [Authored]
    internal Label _skipCostText = null!;

    [Authored]
    internal Button _launchButton = null!;

    /// <summary>Whether the player has reached the elite league.</summary>
    public static bool IsOpen =>
        KivoPlayerProfile.Current is { } player
        && player.Ranking.HighestLeagueReached
            == DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>()?.Configuration?.EliteLeagueIndex;

    public override void Init(IMission? mission)
    {
        base.Init(mission);
        _lockedContainer.SetActive(!IsOpen);
        // Otherwise keys could select the buttons behind the lock.
        if (!IsOpen)
            _missionContainer.SetActive(false);
        int cost = DatabaseManager
            .TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()
            ?.Description?.KivoESportDescription.MissionSkipCreditsCost
            ?? 0;
        _skipCostText.Text = string.Create(CultureInfo.CurrentCulture, $"{cost} {FormatHelper.GetConsumableIcon(Consumable.KivoTicket)}");
    }

    /// <summary>Shows one of two buttons: start the mission's race, or collect the reward.</summary>
    public override void RefreshMissionUI(IMission mission)
    {
        base.RefreshMissionUI(mission);
        bool isRace = mission is KivoFinishSingleESportRaceMission && !mission.IsFinished();
        _launchButton.SceneObject.SetActive(isRace);
        _collectRewardsButton.SceneObject.SetActive(!isRace);
    }

    /// <summary>Bound to the card's button.</summary>
    public void LaunchMissionClicked()
    {
        if (Mission is { } mission)
            Transform.GetComponentInParent<MissionsMenuPanel>()?.TryLaunchMission(mission);
    }

    protected override void UpdateMissionRewardsUI(IReadOnlyList<Reward> rewards)
    {
        base.UpdateMissionRewardsUI(rewards);
        bool hasMoney = rewards.Any(static reward => reward.Type != Consumable.XP);
        bool hasXP = rewards.Any(static reward => reward.Type == Consumable.XP);
        _currencyRewardsContainer.SetActive(hasMoney);
        _xpRewardsContainer.SetActive(hasXP);
        if (hasMoney && hasXP)
        {
            Logger.LogError(
                nameof(EsportMissionItemUI),
                $"The esport mission can't have both XP and currency rewards : {Mission?.UniqueID}"
            );
        }
        if (!hasMoney && !hasXP)
            Logger.LogError(nameof(EsportMissionItemUI), $"The esport mission has not reward : {Mission?.UniqueID}");
    }
}
