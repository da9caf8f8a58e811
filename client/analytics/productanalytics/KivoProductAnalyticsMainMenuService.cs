using Analytics;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Analytics;

public sealed class KivoProductAnalyticsMainMenuService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        IKivoMainMenuServiceAPI
{
    private static readonly (PartCategory Category, string Name)[] _categories =
    [
        (PartCategory.PowerTrain, "powertrain"),
        (PartCategory.Aero, "aero"),
        (PartCategory.BrakesAndStart, "brakes"),
        (PartCategory.Chassis, "s&s"),
    ];

    public void AssignGoldPaint(PlayerData playerData) => Send(playerData, KivoMainMenuService.ASSIGN_GOLD_PAINT);

    public void ChooseCard(PlayerData playerData) => Send(playerData, KivoMainMenuService.CHOOSE_CARD);

    public void LaunchParallelResearch(PlayerData playerData) => Send(playerData, KivoMainMenuService.LAUNCH_PARALLEL_RESEARCH);

    public void VisitGPLeaderboard(PlayerData playerData) => Send(playerData, KivoMainMenuService.GP_OPEN_LEADERBOARD);

    public void VisitGPMidYearRewards(PlayerData playerData) => Send(playerData, KivoMainMenuService.GP_OPEN_MID_YEAR_REWARDS);

    public void LootBoxCollect(
        PlayerData playerData,
        IReadOnlyList<PerformancePartDescription>? partsDescs,
        bool fasttracked,
        int kivoCreditsSpent
    ) =>
        Send(
            playerData,
            KivoMainMenuService.BLUEPRINT_RESEARCH,
            new EventProperties
            {
                ["fasttracked"] = fasttracked,
                ["parts_uids"] = partsDescs?.Select(static part => $"{part.UniqueID}").ToArray(),
                ["parts_names"] = partsDescs?.Select(static part => part.WorkName).ToArray(),
                ["parts_categories"] = partsDescs?.Select(static part => part.Category).ToArray(),
                ["parts_rarities"] = partsDescs?.Select(static part => part.Rarity).ToArray(),
                ["kivocredits_spent"] = kivoCreditsSpent,
            }
        );

    public void VisitCustomization(PlayerData playerData, VisitCustomizationData data) =>
        Send(
            playerData,
            KivoMainMenuService.VISIT_CUSTO,
            new EventProperties
            {
                ["change_livery"] = data.HasChangedLivery,
                ["change_livery_color"] = data.HasChangedLiveryColor,
                ["change_sticker"] = data.HasChangedSticker,
                ["change_sticker_color"] = data.HasChangedStickerColor,
                ["change_car"] = data.HasChangedCar,
            }
        );

    public void VisitRnD(PlayerData playerData, VisitRnDData data)
    {
        var properties = new EventProperties();
        (string, IReadOnlySet<PartCategory>)[] actions =
        [
            ("equip", data.Equipped),
            ("unequip", data.Unequipped),
            ("upgrade", data.Upgraded),
        ];
        foreach ((string action, IReadOnlySet<PartCategory> done) in actions)
        {
            foreach ((PartCategory category, string name) in _categories)
                properties[$"{action}_{name}"] = done.Contains(category);
        }
        Send(playerData, KivoMainMenuService.VISIT_RND, properties);
    }
}
