using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Race.UI;

// Displays the amounts of the rewards. The labels for the points of the sectors are on the results panel.
public sealed partial class DuelEndRaceRewardPanel
{
    private const string SECTOR_REWARD_ICON = "<voffset=-0.1em><size=40><color=white><sprite=0></color></size></voffset>";

    /// <summary>The player hasn't won the sector.</summary>
    private const int NoPoints = -1;

    [Authored]
    internal SceneObject _cupsPointsRewardHolder = null!;

    [Authored]
    internal SceneObject _ticketsRewardHolder = null!;

    [Authored]
    internal Label _cupsPointsValueText = null!;

    [Authored]
    internal Label _ticketsValueText = null!;

    // The first object contains the other two: the loot box, and the message that there is no box.
    [Authored]
    internal SceneObject _lootBoxAnimationHolder = null!;

    [Authored]
    internal SceneObject _lootBoxRewardHolder = null!;

    [Authored]
    internal SceneObject _lootBoxFullSlotsHolder = null!;

    [Authored]
    internal SceneObject? _fxToActivateRegular;

    [Authored]
    internal SceneObject? _fxToActivateRare;

    [Authored]
    internal SceneObject? _fxToActivateEpic;

    [Authored]
    internal SceneObject? _fxToActivateLegendary;

    [Authored]
    internal SceneObject _boxGroup_common = null!;

    [Authored]
    internal SceneObject _boxGroup_rare = null!;

    [Authored]
    internal SceneObject _boxGroup_epic = null!;

    [Authored]
    internal SceneObject _boxGroup_legendary = null!;

    [Authored]
    internal Label _sector1RewardText = null!;

    [Authored]
    internal Label _sector2RewardText = null!;

    [Authored]
    internal Label _sector3RewardText = null!;

    private int _resourcePointsPerSector;

    public void SetUpCupsPointsRewards(bool win, int cupsPointsApplied)
    {
        string sign = cupsPointsApplied switch
        {
            > 0 => " + ",
            < 0 => " - ",
            _ => "  ",
        };
        _cupsPointsValueText.Text = $"{sign}{Math.Abs(cupsPointsApplied)}";
    }

    public void SetUpTicketsRewards(int nbTicketsEarned)
    {
        if (nbTicketsEarned < 1)
            return;
        _ticketsValueText.Text = $"{TextIcon.KIVO_TICKETS} +{nbTicketsEarned}";
        _needToShowKivoTickets = true;
    }

    /// <summary>Shows the loot box of this rarity. Winners see a message if there is no box.</summary>
    public void SetUpLootBoxRewards(PartRarity rarity, bool isPlayerWinner)
    {
        SceneObject?[] boxes = [_boxGroup_common, _boxGroup_rare, _boxGroup_epic, _boxGroup_legendary];
        SceneObject?[] effects = [_fxToActivateRegular, _fxToActivateRare, _fxToActivateEpic, _fxToActivateLegendary];
        for (int i = 0; i < boxes.Length; i++)
        {
            ReadOnlySpan<SceneObject?> parts = [boxes[i], effects[i]];
            foreach (SceneObject? part in parts)
                if (part != null)
                    part.SetActive(i == (int)rarity);
        }
        _lootBoxRewardHolder.SetActive(rarity != PartRarity.None);
        _lootBoxFullSlotsHolder.SetActive(rarity == PartRarity.None);
        _needToShowBlueprint = isPlayerWinner || rarity != PartRarity.None;
    }

    public void SetUpSectorsRewards(DuelRewardsHolder holder)
    {
        int[] received = [holder.Sector1ResourcePoints, holder.Sector2ResourcePoints, holder.Sector3ResourcePoints];
        Label[] labels = [_sector1RewardText, _sector2RewardText, _sector3RewardText];
        for (int i = 0; i < labels.Length; i++)
        {
            holder.GetPlayerSectorChrono(i, out float player);
            holder.GetOpponentSectorChrono(i, out float opponent);
            int amount = GetSectorResourcePoints(received[i], player, opponent);
            labels[i].Enabled = amount > 0;
            labels[i].Text = $"{SECTOR_REWARD_ICON} +{amount}";
        }
    }

    /// <summary>
    /// Returns the resource points for a sector, or -1 if the player hasn't won it. Calculates the points if the server hasn't sent them yet.
    /// </summary>
    public int GetSectorResourcePoints(int receivedResourcePoints, float playerSector, float opponentSector)
    {
        if (receivedResourcePoints > 0)
            return receivedResourcePoints;
        bool isSlower = playerSector > opponentSector && !Maths.Approximately(playerSector, opponentSector);
        bool isRivalBeaten = opponentSector < 0f || (opponentSector > 0f && !isSlower);
        return playerSector > 0f && isRivalBeaten ? GetResourcePointsPerSector() : NoPoints;
    }

    /// <summary>Returns the points for each won sector. They depend on the player's league after the duel.</summary>
    public int GetResourcePointsPerSector()
    {
        if (_resourcePointsPerSector > 0)
            return _resourcePointsPerSector;
        if (GameManager.TryGetInstance is not { } game)
            return Refuse("No game manager found");
        if (DatabaseManager.TryGetInstance is not { } database)
            return Refuse("No database manager found");
        if (game.PlayerProfile is not KivoPlayerProfile player)
            return Refuse("Player profile or ranking is null");
        if (database.GetCatalog<KivoLeagueCatalog>() is not { } leagues)
            return Refuse("No league catalog found");
        if (leagues.GetLeagueByCupsPoints(player.Ranking.CupsPoints, out _, out _) is not { } league)
            return Refuse("Retrieved league object is null");
        if (database.GetCatalog<KivoGameSettingsCatalog>()?.Description is not { } settings)
            return Refuse("No duel settings catalog found");
        _resourcePointsPerSector = (int)MathF.Ceiling(league.RewardMultiplier * settings.KivoDuelSettings.ResourcePointsPerSector);
        return _resourcePointsPerSector;

        static int Refuse(string reason)
        {
            Logger.LogError(nameof(DuelEndRaceRewardPanel), reason);
            return 0;
        }
    }
}
