using RaceSettings;
using Zorvik.AI;
using Zorvik.AI.Internal;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Series;

namespace Zorvik.Assets.Catalogs;

/// <summary>Creates the settings that all races share: the quality of rivals, and the strength of the driving aids.</summary>
internal static class RaceSettingsRecords
{
    // IDs of the profiles that all races refer to. On Medium and Hard, rivals use the second and the third racing behaviour instead.
    public const int RacingBehaviour = 1;
    public const int Exhaustion = 1;

    /// <summary>Driving quality of rivals in a race without a racing behaviour. These rivals neither wait for the player nor catch up.</summary>
    private const float LostRatio = 1.5f;

    /// <summary>Strength from 0 to 1 for each driving quality, on difficulty Hard.</summary>
    private static readonly (float Ratio, float Strength)[] _strengths =
    [
        (0.5f, 0f),
        (0.7f, 0.4f),
        (0.85f, 0.7f),
        (1f, 0.95f),
        (1.05f, 1f),
        (LostRatio, 1f),
    ];

    /// <summary>Fraction of the strength on Hard for each difficulty.</summary>
    private static readonly (GameDifficulty Difficulty, float Share)[] _difficulties =
    [
        (GameDifficulty.Easy, 0.7f),
        (GameDifficulty.Medium, 0.9f),
        (GameDifficulty.Hard, 1f),
    ];

    /// <summary>Driving quality of the worst and the best rival in a daily event.</summary>
    private static readonly (DailyEventRarity Rarity, float Worst, float Best)[] _rivalsOfToday =
    [
        (DailyEventRarity.Common, 0.5f, 0.75f),
        (DailyEventRarity.Uncommon, 0.55f, 0.82f),
        (DailyEventRarity.Rare, 0.6f, 0.9f),
        (DailyEventRarity.Epic, 0.7f, 1f),
        (DailyEventRarity.Legendary, 0.8f, 1.05f),
    ];

    public static RaceSettingsCatalogData Build() =>
        new()
        {
            Description = new RaceSettingsDescription(SeriesIds.RaceSettings)
            {
                _aiSettingsDescription = BuildRivals(),
                _assistanceSettingsDescription = BuildAids(),
                _rarityProfiles = _rivalsOfToday
                    .Select(static each => new DailyEventRarityProfile(each.Rarity)
                    {
                        _opponentProfiles =
                        [
                            new() { Name = $"{each.Rarity}", DerbyAiSetup = RaceRecords.MakeRivals(each.Worst, each.Best) },
                        ],
                    })
                    .ToList(),
                _raceModesGlobalSettings = new RaceModesGlobalSettings
                {
                    // The same values as in CarDescriber, so that opening the driving aids doesn't change the rivals' cars.
                    _derbyGlobalSettings = new()
                    {
                        _opponentExtraFrictionScaleNoAssist = 0.2f,
                        _opponentExtraFrictionScaleFullAssist = 0.2f,
                        _opponentExtraGravityCoefficientOnAirNoAssist = 0f,
                        _opponentExtraGravityCoefficientOnAirFullAssist = 0f,
                    },
                    // At 300 km/h, rivals need 200 m to avoid a player who has stopped. Rivals further behind only follow the racing line.
                    _dynamicsLODSettings = new RaceModesGlobalSettings.DynamicsLODSettings
                    {
                        _backDistanceToSimplified = 200f,
                        _backDistanceToFake = 225f,
                    },
                },
                _ipDifficultySettings = new IPDifficultySettings
                {
                    // The difficulty of a championship for a car. It is 1 if the car's performance index is at most 15 below that of the championship, 2
                    // if it is at most 60 below, and otherwise 3. Neighbouring leagues differ by 60.
                    _difficultyCurveList = [AnimationCurve.Linear((0f, 15f), (1000f, 15f)), AnimationCurve.Linear((0f, 60f), (1000f, 60f))],
                },
            },
        };

    private static AISettingsDescription BuildRivals() =>
        new()
        {
            _aiProfiles = BuildProfiles(_difficulties[(int)GameDifficulty.Medium].Share),
            _difficultySettings = _difficulties
                .Select(
                    static (level, i) =>
                        new GameDifficultySettings
                        {
                            _difficulty = level.Difficulty,
                            _aiProfiles = BuildProfiles(level.Share),
                            _racingBehaviourOffset = i,
                        }
                )
                .ToList(),
            _racingBehaviourProfiles =
            [
                BuildBehaviour(0, "Close", 1f),
                BuildBehaviour(1, "Own pace", 2.5f),
                BuildBehaviour(2, "Alone", 6f),
            ],
            _exhaustionProfileSets =
            [
                new ExhaustionProfileSet(Exhaustion)
                {
                    // Each rival waits for the player at a different distance. Otherwise, all rivals would gather in one place.
                    _name = "Spread",
                    _best = new ExhaustionProfile
                    {
                        _minOffset = -160f,
                        _maxOffset = -100f,
                        _exhaustionCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f)),
                    },
                    _worst = new ExhaustionProfile(),
                },
            ],
        };

    /// <summary>
    /// Creates the racing behaviour for a difficulty level. On higher levels, rivals get further away from the player before they wait or speed up.
    /// </summary>
    private static RacingBehaviourProfile BuildBehaviour(int level, string name, float wideness) =>
        new(RacingBehaviour + level)
        {
            _name = name,
            _pursuitBeginDistance = -40f * wideness,
            _pursuitFinishDistance = -20f * wideness,
            _pursuitMaxLerpDistance = -160f * wideness,
            _waitBeginDistance = 50f * wideness,
            _waitFinishDistance = 25f * wideness,
            _waitMaxLerpDistance = 200f * wideness,
        };

    private static List<AiProfile> BuildProfiles(float share) =>
        [.. _strengths.Select((step, i) => BuildProfile(i + 1, step.Ratio, step.Strength * share))];

    /// <summary>Creates the profile of an AI driver. Weak drivers lose time in corners, but not on straights.</summary>
    private static AiProfile BuildProfile(int id, float ratio, float strength) =>
        new(id)
        {
            _ratio = ratio,
            _anticipationTime = Maths.Lerp(1.4f, 2f, strength),
            _maxLateralDeviationCoefficient = Maths.Lerp(0.7f, 0.5f, strength),
            _maxRandomLateralDeviationCoefficient = Maths.Lerp(0.25f, 0.05f, strength),
            _velocityCautionCoefficient = Maths.Lerp(0.767f, 1f, strength),
            _lateralCautionDistanceAgainstHero = Maths.Lerp(1.2f, 0.7f, strength),
            _frontCautionDistanceAgainstHero = Maths.Lerp(20f, 10f, strength),
            _lateralCautionDistanceAgainstOpponent = 0.5f,
            _stabilityAssistanceCoefficient = 1f,
            _extraAccelerationCoefficient = 0f,
        };

    /// <summary>Creates the settings of the driving aids. Beginners get help with braking and stability, but no aid steers through corners.</summary>
    private static AssistanceSettingsDescription BuildAids() =>
        new()
        {
            _assistancesProfiles = Enumerable
                .Range(0, (int)AssistancesProfile.Mode.Count)
                .Select(static place =>
                {
                    var mode = (AssistancesProfile.Mode)place;
                    (int brakes, int stability) = mode switch
                    {
                        AssistancesProfile.Mode.Novice => (3, 4),
                        AssistancesProfile.Mode.Pro => (2, 3),
                        AssistancesProfile.Mode.Expert => (1, 2),
                        AssistancesProfile.Mode.Veteran => (0, 1),
                        _ => (0, 0),
                    };
                    return new AssistancesProfile(mode) { _brakeAssistance = brakes, _antiSkiddingAssistance = stability };
                })
                .ToList(),
            JumpCautionCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f)),
            DefaultMinSteeringSensitivity = SteeringSetups.MinSensitivity,
            DefaultMaxSteeringSensitivity = SteeringSetups.MaxSensitivity,
        };
}
