using GameSettings;
using Social;
using Zorvik.Assets.Series;
using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs.CreditsSettings;
using Zorvik.Kivo.Catalogs.DuelSettings;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.OnBoardingSettings;
using Zorvik.Kivo.Catalogs.TooltipsSettings;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Shop;
using Zorvik.Localization;
using Zorvik.Vehicle;

namespace Zorvik.Assets.Catalogs;

/// <summary>Creates the settings of the whole game. Settings that aren't listed here keep their defaults.</summary>
internal static class SettingsRecords
{
    private const int HoursPerOffer = 24;
    private const int HoursPerLeagueOffer = 72;

    /// <summary>New players count as experts if their lap time is below the lap record times this factor.</summary>
    private const float ExpertLap = 1.1f;

    public static GameSettingsCatalogData BuildFramework() =>
        new()
        {
            Description = new GameSettingsDescription(SeriesIds.FrameworkSettings)
            {
                DefaultTestDriveRaceUID = SeriesIds.SingleRaces,
                _incentivizationSettings = IncentiveRecords.Build(),
                _socialNetworksRewardedOnConnection = [SocialType.Facebook],
                // A game that is half a second behind the rival's game, for example after a freeze, jumps forward. From one second on, it would ignore
                // the rival's messages.
                _dynamicsMultiplayerSettings = new DynamicsMultiplayerSettings { _minTimeOffset = -0.5f },
            },
        };

    public static KivoGameSettingsCatalogData Build() =>
        new()
        {
            Description = new KivoGameSettingsDescription(SeriesIds.GameSettings)
            {
                _kivoRacesXpSettings = new KivoRaceXpSettingsDescription
                {
                    _singleParticipationXP = 20,
                    _duelParticipationXP = 30,
                    _gpQualifParticipationXP = 15,
                    _gpRaceParticipationXP = 40,
                },
                _kivoDuelSettings = new KivoDuelSettingsDescription
                {
                    // Allows interruptions of two seconds. The third second is for reconnecting, which takes several round trips.
                    _disconnectionToleranceMS = 3000,
                    _kivoTicketsProbabilities = [0.7f, 0.25f, 0.05f],
                    _resourcePointsPerSector = 20,
                    // In dangerous situations, collisions are disabled in all leagues except the tutorial league. That league has the highest number, and
                    // its rivals are AI drivers.
                    _mininumLeagueTierToRemoveCollision = SeriesLeagues.Count - 2,
                },
                // Watching an advert doubles the duel's research points.
                _kivoAdsSettings = new() { _boostDuelRewardsAdPercentage = 1f },
                // New players start with the best rating. The services assume the same value.
                _kivoSafetyRatingSettingsDescription = new() { _safenessDefaultValue = 30f },
                _shopPromoSettings = new KivoShopPromoSettingsDescription
                {
                    _mediumTierTeamBundleRotationDuration = HoursPerOffer,
                    _lowTierTeamBundleRotationDuration = HoursPerOffer,
                    _dateBasedPromoDescriptions = PromotionRecords.ByDate,
                    _leaguePackPromoDescriptions = Enumerable
                        .Range(0, SeriesLeagues.Count - 1)
                        .Select(static league => new KivoLeagueBasedPromoDescription(
                            ShopContentType.LeaguePack,
                            league,
                            HoursPerLeagueOffer,
                            PurchaseRecords.PromotionPercentage
                        ))
                        .ToList(),
                },
                _singleModeDifficultyDescription = BuildSingleRaces(),
                _kivoOnBoardingSettings = BuildFirstRaces(),
                _kivoPlayerProfileSettings = IdentityRecords.Build(),
                _kivoTooltipsSettings = BuildTooltips(),
                _creditsSettings = BuildCredits(),
                _assistanceSettings = BuildAids(),
                _kivoChristmasPassDescription = HolidayRecords.BuildPass(),
                _kivoVIPSettings = new() { _isVIPEnabled = true },
            },
        };

    /// <summary>Creates the difficulty levels of single races: easy, medium and hard.</summary>
    private static KivoSingleModeDifficultyDescription BuildSingleRaces() =>
        new()
        {
            _defaultStartPositionSettings = new KivoSingleModeStartPositionSettings
            {
                _startPositionData = Enumerable
                    .Range(1, 10)
                    .Select(static laps => new KivoSingleModeStartPositionData(laps, SegmentType.RaceStart, 12))
                    .ToList(),
            },
            _defaultTrackDifficultySettings = new KivoSingleModeTrackDifficultySettings
            {
                _aiProfileRanges = [new(0.6f, 0.85f), new(0.8f, 1f), new(0.95f, 1.05f)],
                _raceStartPiOffsets = [new(-60f, -10f), new(-30f, 20f), new(0f, 60f)],
                _overtakingPiOffsets = [new(-60f, -10f), new(-30f, 20f), new(0f, 60f)],
                _qualifyingPiRange = [new(-40f, 0f), new(-20f, 20f), new(0f, 40f)],
            },
        };

    private static KivoOnBoardingSettingsDescription BuildFirstRaces() =>
        new()
        {
            _tutorialVehicleDescUID = SeriesIds.GenericCar,
            _onBoardingRacesSettings = SeriesCircuits
                .All.Take(RaceRecords.TutorialRaceCount)
                .Select(
                    static (circuit, step) =>
                        new KivoOnBoardingSettingsDescription.OnBoardingRaceSettings
                        {
                            RaceIndex = step,
                            RaceUID = SeriesIds.TutorialRaces + circuit.Id,
                            PilotUID = SeriesIds.Drivers + step,
                            LootBoxRarity = PartRarity.Regular,
                            LootBoxContent = ResearchRecords.FindTutorialParts(step),
                            ExpertTime = circuit.LapRecord * ExpertLap,
                            TrackPreviewPath = new ResourcePath("", circuit.Design.PicturePath),
                            VehicleSettings = new KivoOnBoardingVehicleSettings
                            {
                                ExtraDamping = 0.2f - 0.1f * step,
                                ExtraAcceleration = 0.1f,
                            },
                        }
                )
                .ToList(),
        };

    private static KivoTooltipsSettingsDescription BuildTooltips() =>
        new()
        {
            _tooltypeTextKeys = Enum.GetValues<TooltipType>()
                .ToDictionary(static type => type, static type => new LocalizedString($"TOOLTIP_{type.ToString().ToUpperInvariant()}")),
        };

    private static KivoCreditsSettingsDescription BuildCredits() =>
        new()
        {
            _creditsTitle = "KIVO RACING",
            _companyElements =
            [
                new CompanyElement
                {
                    CompanyTitle = "Zorvik",
                    CategoryElements =
                    [
                        new CategoryElement
                        {
                            CategoryTitle = "The game",
                            JobElements = [new JobElement { JobTitle = "Made by", Names = ["The Kivo team"] }],
                        },
                    ],
                },
                // Most of these licences require that the works are mentioned.
                new CompanyElement
                {
                    CompanyTitle = "With the work of others",
                    CategoryElements =
                    [
                        new CategoryElement
                        {
                            CategoryTitle = "Software",
                            JobElements =
                            [
                                new JobElement
                                {
                                    JobTitle = "MIT License",
                                    Names =
                                    [
                                        ".NET, © .NET Foundation and contributors",
                                        "SDL3-CS, © ppy Pty Ltd",
                                        "Silk.NET, © .NET Foundation and contributors",
                                        "SkiaSharp and HarfBuzzSharp, © Microsoft Corporation",
                                        "Microsoft.Data.Sqlite, © Microsoft Corporation",
                                        "Jitter Physics 2",
                                    ],
                                },
                                new JobElement { JobTitle = "Apache License 2.0", Names = ["SQLitePCLRaw, © SourceGear, LLC"] },
                                new JobElement { JobTitle = "BSD 3-Clause License", Names = ["Skia, © Google LLC"] },
                                new JobElement { JobTitle = "zlib License", Names = ["Simple DirectMedia Layer"] },
                                new JobElement { JobTitle = "Old MIT License", Names = ["HarfBuzz"] },
                                new JobElement { JobTitle = "Public domain", Names = ["SQLite"] },
                            ],
                        },
                        new CategoryElement
                        {
                            CategoryTitle = "Fonts",
                            JobElements =
                            [
                                new JobElement
                                {
                                    JobTitle = "SIL Open Font License 1.1",
                                    Names = ["Inter, © The Inter Project Authors", "Noto Sans CJK, © Adobe"],
                                },
                            ],
                        },
                    ],
                },
            ],
            _companyTitleTags = [new RichTextTag { Key = "size", Value = "48" }],
            _categoryTitleTags = [new RichTextTag { Key = "size", Value = "36" }],
            _jobTitleTags = [new RichTextTag { Key = "color", Value = "#FFC31F" }],
        };

    /// <summary>
    /// Creates the settings of the driving aids. Faster cars get less help with braking, and lighter cars get less help with stability.
    /// </summary>
    private static Kivo.Catalogs.AssistanceSettings.KivoAssistanceSettingsDescription BuildAids()
    {
        var aids = new Kivo.Catalogs.AssistanceSettings.KivoAssistanceSettingsDescription();
        aids.ProgressiveBrakingAssistanceCurve.AddKey(new Keyframe(125f, 1f));
        aids.ProgressiveBrakingAssistanceCurve.AddKey(new Keyframe(700f, 0.8f));
        aids.ProgressiveStabilityAssistanceCurve.AddKey(new Keyframe(25f, 1f));
        aids.ProgressiveStabilityAssistanceCurve.AddKey(new Keyframe(120f, 0.5f));
        return aids;
    }
}
