using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens.Rewards;

/// <summary>A table with the rewards for each rank of an event.</summary>
internal sealed class RankedRewards : IScreenTexts
{
    private const float RankWidth = 220f;
    private const float RowHeight = 120f;
    private const float RewardHeight = 52f;
    private const int Rewards = 3;

    public static GameText[] Texts =>
        [
            new("REWARD_AT_THE_END", "At the end", "À la fin", "Am Ende", "Al final", "Alla fine"),
            new("REWARD_EACH_DAY", "Each day", "Chaque jour", "Jeden Tag", "Cada día", "Ogni giorno"),
        ];

    public static UIPanelRewardList Add(Component parent, float height)
    {
        Image ground = UiKit.Panel(parent, UiStyle.Panel, name: "Rewards");
        ground.At(UiAnchor.MiddleCenter, 0f, 0f, 1400f, height);
        var panel = ground.SceneObject.AddComponent<UIPanelRewardList>();
        panel._mainRectTransform = ground.UiRect;
        panel._widthNormal = 1400f;
        panel._widthOnlyFinal = 900f;
        UiRect heads = UiKit.Box(ground, "Heads").Fill(RankWidth + 40f, height - 80f, 30f, 16f);
        FillHalf(UiKit.Text(heads, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleCenter).WithText("REWARD_AT_THE_END"), 0f);
        FillHalf(UiKit.Text(heads, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleCenter).WithText("REWARD_EACH_DAY"), 0.5f);
        panel._panelSubTitle = heads.SceneObject;

        UiRect room = UiKit.Box(ground, "Rows").Fill(20f, 24f, 20f, 90f);
        var grid = (GridLayoutGroupDynamicAdvanced)UiKit.RankedList(room, out UiRect template, RowHeight)._gridLayout;
        ((UiRect)grid._scrollRect!.Transform).Fill();
        panel._content = grid;
        AddRow(template);
        return panel;
    }

    private static void AddRow(UiRect template)
    {
        var row = template.SceneObject.AddComponent<UIChampionshipRewardItem>();
        row._panelMain = template;
        row._autoUpdateCapacity = true;
        row._rewardHeight = RewardHeight;
        row._rewardVerticalPadding = 28f;
        row._minimumHeigth = 92f;
        row._backgroundNormal = UiKit.Panel(template, UiStyle.Raised, name: "Normal").Fill().SceneObject;
        row._backgroundSelected = UiKit.Panel(template, UiStyle.Accent, name: "Selected").Fill().SceneObject;
        row._backgroundSelected.SetActive(false);
        row._textRank = UiKit.Text(template, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter);
        row._textRank.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), new Vector2(RankWidth * 0.5f, 0f), new Vector2(RankWidth, 0f));
        HorizontalLayout both = UiKit.Row(template, 0f).Fill(RankWidth);
        both.ExpandsWidth = true;
        both.ExpandsHeight = true;
        row._panelFinalRewards = AddRewards(both);
        row._panelDailyRewards = AddRewards(both);
    }

    private static UIRewardItem AddRewards(Component parent)
    {
        VerticalLayout column = UiKit.Column(parent, 0f, UiAnchor.MiddleCenter).Sized(flexible: 1f);
        var item = column.SceneObject.AddComponent<UIRewardItem>();
        for (int i = 0; i < Rewards; i++)
        {
            Label text = UiKit.Text(column, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter).Sized(height: RewardHeight);
            item._rewardGroups.Add(new UIRewardItem.RewardTextGroup { _groupObject = text.SceneObject, _text = text });
        }
        return item;
    }

    private static void FillHalf(Label text, float from) =>
        text.UiRect.Set(new Vector2(from, 0f), new Vector2(from + 0.5f, 1f), Vector2.Zero, Vector2.Zero);
}
