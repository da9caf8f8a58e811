using System.Globalization;
using Zorvik.Common;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

// Shows the player's statistics.
public sealed partial class PlayerProfilePanel
{
    [Authored]
    internal UIProfileTrackRecords _trackRecords = null!;

    /// <summary>Its text contains the placeholder "%%leagueTier%%".</summary>
    [Authored]
    internal LocalizedRichText _leagueReached = null!;

    [Authored]
    internal Label _distanceDriven = null!;

    [Authored]
    internal Label _duelRaced = null!;

    [Authored]
    internal Label _duelWon = null!;

    [Authored]
    internal Label _topSpeed = null!;

    [Authored]
    internal Label _eventParticipation = null!;

    [Authored]
    internal Label _challengeWon = null!;

    [Authored]
    internal Label _highestRankReached = null!;

    [Authored]
    internal Label _playerlevel = null!;

    [Authored]
    internal Label _playerlevelMaxXP = null!;

    [Authored]
    internal UIProfileSafetyGauge _playerSafetyRating = null!;

    [Authored]
    internal UIProfileGauge _cupsGauge = null!;

    [Authored]
    internal UIProfileGauge _lvlGauge = null!;

    // The performance of the player's car, and the tuning points that its parts may use in total. The player's level determines these points.
    [Authored]
    internal UIProfileGauge _perfGauge = null!;

    [Authored]
    internal UIProfileGauge _rndGauge = null!;

    private void DisplayStats(KivoPlayerProfile player)
    {
        KivoPlayerRanking ranking = player.Ranking;
        _trackRecords.InitializeTrackRecords(this);
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>()?.Configuration is { } leagues)
        {
            _leagueReached.AddReplacementString("%%leagueTier%%", GetLeagueName(ranking.LeagueTier, ranking.EliteLeagueTier, leagues));
            _highestRankReached.Text = GetLeagueName(ranking.HighestLeagueReached, ranking.HighestEliteLeagueReached, leagues);
            _cupsGauge.SetLimits(0f, leagues.MaxCupsPointsAllowed);
        }
        _cupsGauge.SetValue(ranking.MaxCupsPoints);
        _duelWon.Text = Write(ranking.DuelsWon);
        _duelRaced.Text = Write(ranking.MatchsCount);
        _distanceDriven.Text = FormatHelper.FormatDistance(KivoPlayerStats.TotalDistanceDrivenMeters / 1000f, "0", ceilMiles: true);
        _topSpeed.Text = LocalizationTools.GetLocalizedSpeed(KivoPlayerStats.GetTopSpeedAllTimeKMH(), GameTerms.PlayerSpeedUnit, " ");
        _eventParticipation.Text = Write(KivoPlayerStats.JoinedGPEventsCount);
        _challengeWon.Text = Write(player.MissionsProfile.CompletedMissionsCount);
        _playerSafetyRating.SetValue(ranking.SafetyRating);
        DisplayLevel((int)player.WalletProfile.XP);
        _perfGauge.SetValue(RnDHelpers.ComputeCarStats(player.RndProfile).VehiclePI);
    }

    /// <summary>Shows the player's level and experience. The gauge is full on the last level.</summary>
    private void DisplayLevel(int experience)
    {
        if (KivoExperienceHelpers.Desc is not { Levels: { Count: > 0 } levels })
            return;
        int level = KivoExperienceHelpers.GetLevelFromXP(experience);
        int floor = levels[level].ExperiencePoints;
        bool isLast = level + 1 >= levels.Count;
        int ceiling = isLast ? experience : levels[level + 1].ExperiencePoints;
        _playerlevel.Text = Write(level);
        _playerlevelMaxXP.Text = isLast ? "" : Write(ceiling);
        _lvlGauge.SetLimits(floor, Math.Max(ceiling, floor + 1));
        _lvlGauge.SetValue(experience);
        _rndGauge.SetLimits(0f, Math.Max(1, RnDHelpers.GetMaxResearchPoints()));
        _rndGauge.SetValue(RnDHelpers.GetResearchPointsForLevel(level));
    }

    private static string GetLeagueName(int league, int eliteTier, KivoLeagueConfiguration leagues) =>
        league == leagues.EliteLeagueIndex ? KivoEliteLeaguesTools.GetEliteIcon(eliteTier, isTinted: false) : Write(league);

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
}
