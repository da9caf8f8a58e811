/*
 * Tests the popup that presents special rewards one at a time, and the labels of a grand prix
 * result. The constructor builds two popups under one PopupManager and gives the reward popup
 * short clips that call OnRevealedItem and OnClose. In the reward test, rewards are queued first;
 * Next then displays one and returns its text, and Close has to follow before the next can be
 * shown. Titles of closed rewards collect in _closed.
 */
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.UI;
using Zorvik.Tests.Localization;
using Zorvik.Tests.Ui;
using static Zorvik.Kivo.UI.SpecialRewardType;

namespace Zorvik.Tests.Screens;

/// <summary>Special rewards, and descriptions of results.</summary>
public sealed class SpecialRewardTests : UiTest
{
    /// <summary>
    /// Filled by the callback that Next passes to DisplayReward, which runs when a reward has been
    /// closed.
    /// </summary>
    private readonly List<string> _closed = [];
    private readonly SpecialRewardFeedback _feedback;
    private readonly PopupWidget _other;

    public SpecialRewardTests()
    {
        StaticConstructorAttribute.Initialize();
        TestTexts.Load(("POINTS", "Points"), ("GIFT", "Gift"));
        UiRect holder = UiKit.Box(Canvas, "Popups");
        // The holder stays inactive until the popups have their fields and the manager is added,
        // so that none of them starts up half built.
        holder.SceneObject.SetActive(false);
        _other = Popup<PopupWidget>("Other");
        _feedback = Popup<SpecialRewardFeedback>("Rewards");
        _feedback._rewardsUI = [Reward(RnDPoints, "POINTS"), Reward(Custom, "GIFT")];
        _feedback._animation = _feedback.SceneObject.AddComponent<ClipPlayer>();
        // The clips call back at 0.1 seconds. The 20 frames that Next and Close step must be long
        // enough to reach that point.
        _feedback._revealAnimation = new ClipBuilder("reveal", _feedback).At(0.1f).Call(_feedback.OnRevealedItem);
        _feedback._closeAnimation = new ClipBuilder("close", _feedback).At(0.1f).Call(_feedback.OnClose);
        holder.SceneObject.AddComponent<PopupManager>();
        holder.SceneObject.SetActive(true);

        T Popup<T>(string name)
            where T : PopupWidget, new()
        {
            UiRect place = UiKit.Box(holder, name);
            T popup = place.SceneObject.AddComponent<T>();
            (popup._modalPanel = UiKit.Box(place, "Panel").SceneObject).SetActive(false);
            return popup;
        }

        // The title is a key of the texts loaded above, so POINTS is shown as "Points". The labels
        // start empty, which means that any text read later was set by the popup. The row is
        // placed in the popup's panel, so the popup must exist before.
        SpecialRewardUI Reward(SpecialRewardType type, string title)
        {
            UiRect place = UiKit.Box(_feedback._modalPanel.Transform, title);
            return new SpecialRewardUI
            {
                _definition = new SpecialReward { _type = type, _title = new(title) },
                _container = place.SceneObject,
                _title = UiKit.Text(place, UiStyle.Action, ""),
                _amount = UiKit.Text(place, UiStyle.Action, ""),
                _amountPrefix = "+",
            };
        }
    }

    [Fact]
    public void OverriddenRewardTitleAppliesToOneReward()
    {
        int revealed = 0;
        _feedback.RevealedTrigger += () => revealed++;
        _feedback.AddRewardQuantity(RnDPoints, 5);
        // The later quantity replaces the earlier one: 20 is shown, neither 5 nor the sum of 25.
        _feedback.AddRewardQuantity(RnDPoints, 20);
        // No quantity is added for this reward, yet overriding its title is enough to make it wait
        // for display.
        _feedback.OverrideRewardTitleText(Custom, "From a friend");
        Assert.Equal("Points +20", Next());
        // Another window opens while the reward is shown.
        _other.Show();
        _other.Hide();
        Assert.Equal("Points +20", Shown());
        Close();
        Assert.True(_feedback.HasReward);
        Assert.Equal("From a friend", Next());
        Close();
        Assert.False(_feedback.HasReward);
        // A quantity of 0 still queues the reward but shows no amount. The title is "Gift" again
        // because the override was used up by the reward before.
        _feedback.AddRewardQuantity(Custom, 0);
        Assert.Equal("Gift", Next());
        Close();
        // Three reveals mean that the other window caused no extra one. The titles are sorted, so
        // this checks which rewards were closed and not their order.
        Assert.Equal((3, "From a friend,Gift,Points"), (revealed, string.Join(',', _closed.Order())));
    }

    /// <summary>
    /// A time of 61.5 seconds reads 01:01.50. A time result hides its second score even if there is
    /// one, a rank result shows the time below, and rank 0 hides both labels.
    /// </summary>
    [Theory]
    [InlineData(KivoEventObjectiveType.Time, 61.5f, 3f, "01:01.50", null)]
    [InlineData(KivoEventObjectiveType.Rank, 2f, 61.5f, "2", "01:01.50")]
    [InlineData(KivoEventObjectiveType.Rank, 0f, 61.5f, null, null)]
    public void GrandPrixResultShowsOnlyExistingScores(
        KivoEventObjectiveType type,
        float score,
        float subScore,
        string? expected,
        string? expectedBelow
    )
    {
        var result = new GPEventResult { ObjectiveType = type };
        result.SetScore(score);
        result.SetSubScore(subScore);
        var shown = new UIGPEventResult
        {
            _score = UiKit.Text(Canvas, UiStyle.Action, ""),
            _subScore = UiKit.Text(Canvas, UiStyle.Action, ""),
        };
        shown.Initialize(result, Color.Red);
        Assert.Equal((expected, expectedBelow), (Read(shown._score), Read(shown._subScore)));

        // A hidden label gives null, which keeps it apart from a visible label with empty text.
        static string? Read(Label label) => label.SceneObject.ActiveSelf ? label.Text : null;
    }

    private string Next()
    {
        string title = "";
        // The callback captures the variable and not its value, so it adds the title that is set
        // below, once the reward is shown. The split removes the amount: "Points +20" becomes
        // "Points".
        _feedback.DisplayReward(() => _closed.Add(title));
        StepFrames(20);
        title = Shown().Split(" +")[0];
        return Shown();
    }

    private void Close()
    {
        _feedback.OnCloseClick();
        StepFrames(20);
        Assert.False(_feedback.IsActive);
    }

    /// <summary>
    /// Fails unless exactly one reward is visible. The amount is part of the text only while its
    /// label is active.
    /// </summary>
    private string Shown()
    {
        SpecialRewardUI shown = Assert.Single(_feedback._rewardsUI, static reward => reward._container!.ActiveInHierarchy);
        return shown._amount!.SceneObject.ActiveSelf ? $"{shown._title!.Text} {shown._amount.Text}" : shown._title!.Text;
    }
}
