using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Network;

namespace Zorvik.Assets.Catalogs;

/// <summary>Creates the leagues and the players' levels.</summary>
internal static class LeagueRecords
{
    private const int LevelCount = 60;
    private const int LevelsPerDeck = 15;

    // Total experience at which level 2 begins, and the growth exponent for later levels.
    private const double FirstLevel = 60.0;
    private const double Growth = 1.55;

    public static KivoLeagueCatalogData Build()
    {
        var ladder = new KivoLeagueDescription(SeriesIds.Leagues);
        for (int i = 0; i < SeriesLeagues.Count; i++)
            ladder._leagues!.Add(BuildLeague(i));
        for (int i = 0; i < SeriesLeagues.FirstEliteCups.Length; i++)
            ladder._eliteLeagues!.Add(BuildEliteLeague(i));
        return new KivoLeagueCatalogData
        {
            Description = ladder,
            Configuration = new KivoLeagueConfiguration(SeriesIds.LeagueConfiguration)
            {
                _maxCupsPointsAllowed = SeriesLeagues.MaxCups,
                _onBoardingLeagueIndex = SeriesLeagues.Count - 1,
                _eliteLeagueResetMinCupsPoints = SeriesLeagues.FirstEliteCups[^1],
                _eliteLeagueResetMaxCupsPoints = SeriesLeagues.FirstEliteCups[^2],
                _leagueProgressionRewards = LeaguePath.Rewards,
            },
        };
    }

    public static KivoExperienceCatalogData BuildLevels()
    {
        var table = new KivoExperienceDescription(SeriesIds.Experience);
        for (int i = 0; i < LevelCount; i++)
        {
            table.Levels.Add(
                new KivoExperienceLevel
                {
                    _experiencePoints = (int)(FirstLevel * Math.Pow(i, Growth) / 10.0) * 10,
                    _rndPoints = 10 + i * 5,
                    _deckCount = 1 + i / LevelsPerDeck,
                }
            );
        }
        return new KivoExperienceCatalogData { Description = table };
    }

    /// <summary>Returns the services' rules for experience points.</summary>
    public static ExperienceRules BuildExperienceRules()
    {
        KivoRaceXpSettingsDescription races = SettingsRecords.Build().Description!.KivoRacesXpSettings;
        return new ExperienceRules
        {
            SingleParticipationXP = races.SingleParticipationXP,
            GPQualifParticipationXP = races.GPQualifParticipationXP,
            GPRaceParticipationXP = races.GPRaceParticipationXP,
            Levels = BuildLevels()
                .Description!.Levels.Select(
                    static (level, i) => new PlayerLevel(level.ExperiencePoints, level.RndPoints, level.DeckCount, LevelRewards.Build(i))
                )
                .ToList(),
        };
    }

    private static KivoLeagueElement BuildLeague(int index)
    {
        // Rivals drive better in better leagues.
        float skill = 1f - index / (float)SeriesLeagues.Count;
        return new KivoLeagueElement
        {
            _minCupsPoints = SeriesLeagues.FirstCups[index],
            _maxCupsPoints = index == 0 ? SeriesLeagues.MaxCups : SeriesLeagues.FirstCups[index - 1] - 1,
            _aiRivalDifficultySettings = BuildRivals(SeriesLeagues.IndicesOf(index)),
            _minAiProfileRatio = 0.4f * skill + 0.3f,
            _maxAiProfileRatio = 0.4f * skill + 0.6f,
            _winStreakSettings = BuildStreaks(),
            _rewardMultiplier = 1f + 2f * skill,
            _leagueSimpleRewards = [LeaguePath.Describe(SeriesCircuits.All[index % SeriesCircuits.All.Length], isElite: false)],
        };
    }

    private static KivoEliteLeagueElement BuildEliteLeague(int index) =>
        new()
        {
            _minCupsPoints = SeriesLeagues.FirstEliteCups[index],
            _maxCupsPoints = index == 0 ? SeriesLeagues.MaxCups : SeriesLeagues.FirstEliteCups[index - 1] - 1,
            _aiRivalDifficultySettings = BuildRivals(SeriesLeagues.IndicesOfTier(index)),
            _minAiProfileRatio = 0.9f,
            _winStreakSettings = BuildStreaks(),
            _rewardMultiplier = 4f - 0.25f * index,
            _leagueSimpleRewards = [LeaguePath.Describe(SeriesCircuits.All[index % SeriesCircuits.All.Length], isElite: true)],
            _seasonRewardShopUID = LeaguePath.SeasonPackOf(index),
        };

    private static KivoAiRivalDifficultySettings BuildRivals((int Lowest, int Highest) indices) =>
        new() { _leaguePiRange = new(indices.Lowest, indices.Highest), _displayLeaguePiRange = new(indices.Lowest, indices.Highest) };

    private static KivoLeagueWinStreakSettings BuildStreaks() =>
        new()
        {
            _winStreakData = [new(3, 0.02f), new(5, 0.05f), new(8, 0.08f)],
            _loseStreakData = [new(2, -0.03f), new(4, -0.08f), new(6, -0.15f)],
        };
}
