/*
 * Checks which tab of a rank tab bar is lit and which ids its event reports. The constructor adds
 * three tabs and collects the event's ids in a list. The tests then select tabs by index, by id or
 * by click, and Check compares the lit tabs and the ids received since the last check.
 */
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Tests.Ui;
using Zorvik.UI;

namespace Zorvik.Tests.Leaderboards;

public sealed class RankTabTests : UiTest
{
    private readonly List<int> _received = [];
    private readonly RankTabWidget _tabs;

    public RankTabTests()
    {
        StaticConstructorAttribute.Initialize();
        _tabs = UiKit.Column(Canvas).Sized(900f, 64f).RankTabs();
        // The same handler is added twice on purpose: each selection must still arrive once.
        _tabs.TabChangedEvent += _received.Add;
        _tabs.TabChangedEvent += _received.Add;
        foreach (int tier in new[] { 30, 20, 10 })
            _tabs.AddItem(tier, $"T{tier}", Color.White, selected: false);
    }

    /// <summary>
    /// Ids of the lit tabs in the order of the children, or an empty text if none is lit.
    /// </summary>
    private string Lit =>
        string.Join(
            ' ',
            _tabs.GetComponentsInChildren<RankTabItem>().Where(static tab => tab._selectionGroup.ActiveSelf).Select(static tab => tab.Id)
        );

    private void Check(string lit, params int[] received)
    {
        Assert.Equal((lit, string.Join(' ', received)), (Lit, string.Join(' ', _received)));
        // Clearing the list limits the next check to new events.
        _received.Clear();
    }

    [Fact]
    public void SelectingARankTabRaisesItsEventOnce()
    {
        Check("");
        // An index of -1 means no tab, and the event passes on -1 as the id.
        _tabs.SelectRank(-1, silentSelect: false);
        Check("", -1);
        // SelectRankId takes the id and SelectRank the index: tab 20 has index 1.
        _tabs.SelectRankId(20, silentSelect: false);
        Check("20", 20);
        Assert.Equal(1, _tabs.CurrentRank);
        _tabs.SelectRank(1, silentSelect: false);
        Check("20");
        RankTabItem last = _tabs.GetComponentsInChildren<RankTabItem>()[2];
        last._button.Clicked.Invoke();
        Check("10", 10);
        Assert.False(last._button.Interactable);
        // Index 3 and id 40 don't exist, so tab 10 stays lit and no event is raised.
        _tabs.SelectRank(3, silentSelect: false);
        _tabs.SelectRankId(40, silentSelect: false);
        Check("10");
        _tabs.ClearItems();
        StepFrames(1);
        Check("");
        _tabs.AddItem(7, "T7", Color.White, selected: true);
        Check("7", 7);
    }

    [Fact]
    public void SilentTabSelectionRaisesNoEvent()
    {
        _tabs.SelectRank(0, silentSelect: true);
        Check("30");
        Assert.Equal(0, _tabs.CurrentRank);
        _tabs.TabChangedEvent += Interfere;
        // The handler selects another tab while the event for tab 10 is being raised. That inner
        // call raises no event, and index 2 stays the current rank.
        _tabs.SelectRank(2, silentSelect: false);
        Check("20 10", 10);
        Assert.Equal(2, _tabs.CurrentRank);

        void Interfere(int id) => _tabs.SelectRank(1, silentSelect: false);
    }
}
