/*
 * Defines the kinds of badge and arranges them in chains that lead from a new item out to the
 * button a player sees first. LevelsByCategory is the only hand-written table;
 * CategoryBySpecificType is its reverse and is computed from it once, when the class is first
 * used. A kind added to the enum therefore has no category until it's placed in a level.
 */
namespace NewContent;

/// <summary>The kind of item to which a badge belongs.</summary>
public enum NodeSpecificType
{
    /// <summary>
    /// Occurs in no level, so looking it up in CategoryBySpecificType finds nothing.
    /// </summary>
    None = 0,
    /// <summary>
    /// The item level of the build menu. The four tabs that follow share the next level side by
    /// side, as alternatives, and all lead to BuildMenuHandle.
    /// </summary>
    BuildMenuItem = 1,
    BuildMenuWorkshopTab = 2,
    BuildMenuCarParkTab = 3,
    BuildMenuExtensionTab = 4,
    BuildMenuFurnitureTab = 5,
    BuildMenuHandle = 6,
    WarehouseItem = 7,
    WarehouseHandle = 8,
    Championship = 9,
    Race = 10,
    AchievementHeader = 11,
    AchievementItem = 12,
    PShopRewards = 13,
    HelpshiftButton = 14,
    HelpshiftTab = 15,
    HelpshiftHeader = 16,

    /// <summary>The outermost button of several categories. It has no entry in `CategoryBySpecificType`.</summary>
    CommonPShopIcon = 17,
    /// <summary>
    /// Both item and outermost button, because its category has a single level. Its key is the
    /// dealer's id, not a fixed text.
    /// </summary>
    CarDealerIcon = 18,
    MissionsHeader = 19,
    LeagueIcon = 20,
    CarEventRewards = 21,

    /// <summary>The outermost button of `CarEventRewards`. It has no entry in `CategoryBySpecificType`.</summary>
    CommonCarEventIcon = 22,
}

/// <summary>
/// Each value except Count names one chain in LevelsByCategory.
/// </summary>
public enum NodeCategory
{
    BuildMenu = 0,
    Warehouse = 1,
    Championship = 2,
    Race = 3,
    Achievement = 4,
    PShopRewards = 5,
    Helpshift = 6,
    CarDealer = 7,
    Missions = 8,
    League = 9,
    CarEventRewards = 10,
    /// <summary>
    /// The number of categories, not a category: the values above run from 0 to 10 without gaps,
    /// which makes 11. A new category must go before it and raise it by one. It has no levels.
    /// </summary>
    Count = 11,
}

/// <summary>The hierarchy of new content: items, and the buttons that lead to them.</summary>
public static class NewContentHierarchicalSettings
{
    /// <summary>Levels of each category. The item comes first, the outermost button last.</summary>
    public static readonly IReadOnlyDictionary<NodeCategory, NodeSpecificType[][]> LevelsByCategory = new Dictionary<
        NodeCategory,
        NodeSpecificType[][]
    >
    {
        [NodeCategory.BuildMenu] =
        [
            [NodeSpecificType.BuildMenuItem],
            [
                NodeSpecificType.BuildMenuWorkshopTab,
                NodeSpecificType.BuildMenuCarParkTab,
                NodeSpecificType.BuildMenuExtensionTab,
                NodeSpecificType.BuildMenuFurnitureTab,
            ],
            [NodeSpecificType.BuildMenuHandle],
            [NodeSpecificType.CommonPShopIcon],
        ],
        [NodeCategory.Warehouse] =
        [
            [NodeSpecificType.WarehouseItem],
            [NodeSpecificType.WarehouseHandle],
            [NodeSpecificType.CommonPShopIcon],
        ],
        [NodeCategory.Championship] =
        [
            [NodeSpecificType.Championship],
        ],
        [NodeCategory.Race] =
        [
            [NodeSpecificType.Race],
        ],
        [NodeCategory.Achievement] =
        [
            [NodeSpecificType.AchievementItem],
            [NodeSpecificType.AchievementHeader],
        ],
        [NodeCategory.PShopRewards] =
        [
            [NodeSpecificType.PShopRewards],
            [NodeSpecificType.CommonPShopIcon],
        ],
        [NodeCategory.Helpshift] =
        [
            [NodeSpecificType.HelpshiftButton],
            [NodeSpecificType.HelpshiftTab],
            [NodeSpecificType.HelpshiftHeader],
        ],
        [NodeCategory.CarDealer] =
        [
            [NodeSpecificType.CarDealerIcon],
        ],
        [NodeCategory.Missions] =
        [
            [NodeSpecificType.MissionsHeader],
        ],
        [NodeCategory.League] =
        [
            [NodeSpecificType.LeagueIcon],
        ],
        [NodeCategory.CarEventRewards] =
        [
            [NodeSpecificType.CarEventRewards],
            [NodeSpecificType.CommonCarEventIcon],
        ],
    };

    /// <summary>
    /// Flattens the levels into pairs, so BuildMenuCarParkTab gives BuildMenu. CommonPShopIcon has
    /// to be filtered out because three categories end in it, and ToDictionary throws on a repeated
    /// key; any other kind listed under two categories would make the class fail to initialise.
    /// This field must stay below LevelsByCategory, since static fields are initialised in the
    /// order they're written.
    /// </summary>
    public static readonly IReadOnlyDictionary<NodeSpecificType, NodeCategory> CategoryBySpecificType = LevelsByCategory
        .SelectMany(static category => category.Value.SelectMany(static level => level).Select(type => (type, category.Key)))
        .Where(static each => each.type is not (NodeSpecificType.CommonPShopIcon or NodeSpecificType.CommonCarEventIcon))
        .ToDictionary();
}
