using Zorvik.Assets.Catalogs;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Ui;

/// <summary>Shows the rewards of a tier, pack or offer side by side.</summary>
internal static class RewardRow
{
    public const float ItemHeight = 176f;

    private const float ItemWidth = 168f;
    private const float PictureHeight = 96f;

    /// <param name="most">Maximum number of rewards, resource points excluded.</param>
    public static RewardUIList RewardList(this Component parent, int most = 6, float itemWidth = ItemWidth)
    {
        HorizontalLayout row = UiKit.Row(parent, UiStyle.SmallGap).Sized(height: ItemHeight);
        RewardUIList list = row.SceneObject.AddComponent<RewardUIList>();
        list._maxElements = most;
        list._alwaysDisplayGuarantedRares = true;
        foreach (RewardUIType type in Enum.GetValues<RewardUIType>())
            list._rewardUIItems.Add(AddItem(row, type, itemWidth));
        return list;
    }

    /// <summary>Adds the header of a row of rewards, with a button for buying the season pass.</summary>
    public static T RewardHeader<T>(this Component parent, Action? buyPass = null)
        where T : RewardUIHeader, new()
    {
        HorizontalLayout row = UiKit.Row(parent, UiStyle.Gap).Sized(height: 72f);
        T header = row.SceneObject.AddComponent<T>();
        VerticalLayout words = UiKit.Column(row, 0f).Sized(height: 72f, flexible: 1f);
        header._rewardHeaderTitleText = UiKit.Fit(UiKit.Text(words, UiStyle.Action, "")).Sized(height: 40f);
        header._rewardHeaderSubtitleText = UiKit.Fit(UiKit.Text(words, UiStyle.Small, "", UiStyle.Muted)).Sized(height: 30f);
        header._rewardHeaderChronoText = UiKit.Text(row, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleRight).Sized(260f, 50f);
        header._eventPassButton = UiKit.Button(row, "", isMain: true).Sized(190f, 56f).WithText("REWARD_PASS");
        if (buyPass is not null)
            header._eventPassButton.OnClick(buyPass);
        header._eventPassButtonFactorPassValue = header._eventPassButton.GetComponentInChildren<LocalizedRichText>(includeInactive: true);
        return header;
    }

    private static RewardUIItem AddItem(Component row, RewardUIType type, float width)
    {
        bool isThing = type >= RewardUIType.Stickers;
        Image ground = UiKit.Panel(row, UiStyle.Raised, name: $"{type}").Sized(width, ItemHeight);
        RewardUIItem item = ground.SceneObject.AddComponent<RewardUIItem>();
        item._rewardUIType = type;
        item._backgroundImage = ground;
        if (RarityOf(type) is { } rarity)
            UiKit.Panel(ground, ResearchLook.Palette.GetRarityColor(rarity).WithAlpha(0.4f), name: "Rarity").Fill();
        if (isThing)
        {
            item._rewardImage = UiKit
                .Shape(ground, null, Color.White, "Thing")
                .At(UiAnchor.TopCenter, 0f, -12f, width - 24f, PictureHeight);
            item._rewardImage.KeepsAspectRatio = true;
            item._rewardImage.Enabled = false;
        }
        if (type == RewardUIType.PhysicalReward)
            item._rewardIcon = item._rewardImage;
        Label title = UiKit.Paragraph(ground, isThing ? UiStyle.Small : UiStyle.WindowTitle, alignment: UiAnchor.MiddleCenter);
        item._rewardTitle = UiKit.Fit(title).Fill(10f, 8f, 10f, isThing ? PictureHeight + 14f : 8f);

        Image stamp = UiKit.Panel(ground, UiStyle.Gold, UiStyle.Slant, name: "Pass").At(UiAnchor.TopRight, 8f, 10f, 62f, 36f);
        item._eventPassStamp = stamp.SceneObject;
        item._eventPassStamp.SetActive(false);
        item._eventPassStampFactorPassValue = UiKit
            .Fit(UiKit.Text(stamp, UiStyle.Plain, "", UiStyle.Ink, UiAnchor.MiddleCenter))
            .Fill(6f, 0f, 6f);
        return item;
    }

    private static PartRarity? RarityOf(RewardUIType type) =>
        type switch
        {
            RewardUIType.CommonParts => PartRarity.Regular,
            RewardUIType.GuaranteedRareParts => PartRarity.Rare,
            RewardUIType.GuaranteedEpicParts => PartRarity.Epic,
            RewardUIType.GuaranteedLegendaryParts => PartRarity.Legendary,
            _ => null,
        };
}
