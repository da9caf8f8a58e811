/*
 * Builds two e-sports screens from single controls: an open event with its entry panel and menu,
 * and the end of an event with rank and reward tiers. Both get their agent from
 * ESportsContest.Open, which creates an event description, sets the phase's start and end around
 * the current time and starts the agent with the player's career. The Make methods fill the fields
 * of the components with texts, buttons and item templates. Init follows last, when these fields
 * are set.
 */
using SeasonalContent;
using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;
using Zorvik.GameManagement;
using Zorvik.Localization;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Visual;

/// <summary>The screens of an open e-sports event.</summary>
internal sealed class ESportsContest : GameScreen
{
    /// <summary>
    /// Width of the entry panel and the tickets card. The races and the rewards begin one gap to
    /// the right of it.
    /// </summary>
    private const float Side = 560f;
    /// <summary>
    /// Shared by the tickets card and the row of races, so the list of rewards can start one gap
    /// below both.
    /// </summary>
    private const float Height = 300f;

    public override string Shows => "an e-sports event with its description, tickets, races and rewards";

    /// <summary>Opens a phase of an event. The phase ends in the given number of hours.</summary>
    internal static T Open<T>(Func<ESportsEventDescription, T> phase, double hours)
        where T : ESportsEventAgent
    {
        // A new description per call, so the two scenes don't share an event.
        var contest = new ESportsEventDescription(1)
        {
            _mapElementEventId = SeriesIds.MapContests,
            _eSportContestLocalizedString = new LocalizedString("LEAGUE_BEST"),
            _eSportTeamLocalizedString = new LocalizedString("LEAGUE_TITLE"),
        };
        T agent = phase(contest);
        // Puts the current time inside the phase: with 30 hours left, it began 48 hours ago and
        // lasts 78 in total. Both ends are set before Start.
        agent._utcStart = ZorvikTime.UtcNow.AddDays(-2d);
        agent._utcEnd = ZorvikTime.UtcNow.AddHours(hours);
        agent.Start(contest, GameManager.Instance.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer());
        return agent;
    }

    protected override void Show()
    {
        // The entry panel and the menu get the same agent, so both show the same event and
        // remaining time.
        ESportsEventAgentOngoing agent = Open(static contest => contest.AgentOngoing, hours: 30d);
        MakeEntry().Init(agent);
        MakeMenu().Init(agent);
    }

    private ESportsEntryPanel MakeEntry()
    {
        Image face = UiKit.Panel(Place, UiStyle.Accent, UiStyle.Slant, name: "Entry").At(UiAnchor.TopLeft, 72f, -60f, Side, 170f);
        var entry = face.SceneObject.AddComponent<ESportsEntryPanel>();
        // Leaves 32 free on both sides: 560 - 64 = 496.
        entry._eventDescriptionTexts = [UiKit.Fit(UiKit.Text(face, UiStyle.Heading, "")).At(UiAnchor.TopLeft, 32f, -20f, Side - 64f, 60f)];
        // Both groups fill the same area, one for the running event and one for the time when
        // results are processed. The second has no content here, but the component still gets an
        // object for it.
        UiRect open = UiKit.Box(face, "Open").Fill();
        UiRect over = UiKit.Box(face, "Over").Fill();
        entry._ongoingGroup = open.SceneObject;
        entry._processingResultsGroup = over.SceneObject;
        entry._ongoingRemainingTimeText = UiKit.Text(open, UiStyle.Number, "").At(UiAnchor.BottomLeft, 32f, 20f, 400f, 50f);
        // The control sits on the panel's face, so the whole panel can be clicked.
        UiKit.Control<ButtonClassic>(face).OnClick(entry.OnPanelButtonPressed);
        return entry;
    }

    private ESportsEventMenu MakeMenu()
    {
        // The last inset, 260, keeps the menu below the entry panel, which ends at 60 + 170 = 230.
        UiRect box = UiKit.Box(Place, "Event").Fill(72f, 72f, 72f, 260f);
        UiRect main = UiKit.Box(box, "Main").Fill();
        var menu = box.SceneObject.AddComponent<ESportsEventMenu>();
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        menu._mainPanel = main.SceneObject;

        Image card = UiKit.Panel(main, UiStyle.Panel, name: "Tickets").At(UiAnchor.TopLeft, 0f, 0f, Side, Height);
        ESportsTicketsPanel tickets = card.SceneObject.AddComponent<ESportsTicketsPanel>();
        menu._ticketsPanel = tickets;
        // The numbers have a box of their own. The shop button is its sibling, so hiding the
        // numbers doesn't hide the button.
        UiRect some = UiKit.Box(card, "Some").Fill();
        tickets._ticketsNumberPanel = some.SceneObject;
        tickets._goToCashShopPanel = UiKit
            .Button(card, "+", isMain: true)
            .At(UiAnchor.MiddleCenter, 0f, 0f, 200f, 76f)
            .OnClick(tickets.AccessCashShop)
            .SceneObject;
        // Aligned to the right, so the number stays next to the slash however many digits it has.
        // Its box ends at 32 + 200 = 232, and the slash starts at 250.
        tickets._currentTicketsText = UiKit
            .Text(some, new TypeStyle(UiStyle.Digits, 120f), "", UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.TopLeft, 32f, -30f, 200f, 150f);
        UiKit.Text(some, UiStyle.Heading, "/").At(UiAnchor.TopLeft, 250f, -80f, 40f, 80f);
        tickets._maxTicketsText = UiKit.Text(some, UiStyle.Heading, "").At(UiAnchor.TopLeft, 290f, -80f, 100f, 80f);
        menu._remainingTimeText = UiKit.Text(card, UiStyle.Number, "", UiStyle.Muted).At(UiAnchor.BottomLeft, 32f, 24f, 400f, 50f);

        HorizontalLayout races = UiKit.Row(main, UiStyle.Gap).At(UiAnchor.TopLeft, Side + UiStyle.Gap, 0f, 1192f, Height);
        // Together with the flexible size from MakeRace, this divides the row's width among the
        // races.
        races.ExpandsWidth = true;
        races.ExpandsHeight = true;
        menu._raceItemTemplate = MakeRace(races).AsTemplate();
        menu._raceItemsParent = races.Transform;

        UiRect places = UiKit.Box(main, "Places").Fill(Side + UiStyle.Gap, 0f, 0f, Height + UiStyle.Gap);
        VerticalLayout rows = UiKit.Column(places, 8f).Fill();
        rows.ExpandsWidth = true;
        menu._rewardListPanel = places.SceneObject.AddComponent<UIESportsEventRewardListPanel>();
        menu._rewardListPanel._itemsParent = rows.UiRect;
        // MakePlace gives a row its fixed height of 72, so sizing by tier is off.
        menu._rewardListPanel._setItemSizeToTier = false;
        menu._rewardListPanel._itemTemplate = MakePlace(rows).AsTemplate();
        // A second call makes a separate row, so changes to the catch-all row don't reach the
        // template.
        menu._rewardListPanel._catchAllItem = MakePlace(rows).AsTemplate();
        return menu;
    }

    private static ESportsRaceItem MakeRace(Component races)
    {
        Image face = UiKit.Panel(races, UiStyle.Raised, name: "Race").Sized(flexible: 1f);
        var race = face.SceneObject.AddComponent<ESportsRaceItem>();
        race._raceNameText = UiKit.Fit(UiKit.Text(face, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, 28f, -20f, 480f, 76f);
        // Shares its rectangle with the player's time below, so just one of the two should be
        // visible at a time. The dashes are set here, while the time starts empty.
        race._noTimeText = UiKit.Text(face, UiStyle.Number, "-:--.---", UiStyle.Muted).At(UiAnchor.BottomLeft, 28f, 24f, 300f, 56f);
        race._playerTimeText = UiKit.Text(face, UiStyle.Number, "", UiStyle.Gold).At(UiAnchor.BottomLeft, 28f, 24f, 300f, 56f);
        race._raceButton = UiKit.Control<ButtonClassic>(face).OnClick(race.LaunchRace);
        return race;
    }

    private static UIESportsEventRewardListItem MakePlace(Component rows)
    {
        Image ground = UiKit.Panel(rows, UiStyle.Panel, UiStyle.Slant, name: "Place").Sized(height: 72f);
        var place = ground.SceneObject.AddComponent<UIESportsEventRewardListItem>();
        // Fetched, not added: the panel is expected to have its layout element once Sized has run.
        place._layoutElement = ground.GetComponent<LayoutElement>();
        place._rangeText = UiKit.Text(ground, UiStyle.Number, "", UiStyle.Gold).At(UiAnchor.MiddleLeft, 32f, 0f, 300f, 72f);
        // Measured from the right edge, the counters cover 200 to 350 and 32 to 182, which leaves
        // 18 between them.
        place._finalRewardsTexts = [Reward(-200f), Reward(-32f)];
        return place;

        TextCounter Reward(float x) => ground.Counter(Consumable.ResourcePoint).At(UiAnchor.MiddleRight, x, 0f, 150f, 72f);
    }
}

internal sealed class ESportsContestEnd : GameScreen
{
    /// <summary>
    /// Edge length of a tier's square. The list is three of them wide, 600, and further tiers have
    /// to be scrolled to.
    /// </summary>
    private const float Size = 200f;

    public override string Shows => "the end of an e-sports event: the player's rank and reward tier";

    protected override void Show()
    {
        UiRect box = UiKit.Box(Place, "End").Fill();
        var menu = box.SceneObject.AddComponent<ESportsEventEndMenu>();
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        menu._rankText = UiKit
            .Text(box, new TypeStyle(UiStyle.Digits, 220f), "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, -160f, 600f, 280f);
        menu._formDescriptionTexts =
        [
            UiKit.Text(box, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, -80f, 1200f, 70f),
        ];
        menu._itemsScrollRect = UiKit
            .ItemList(UiKit.Box(box, "Tiers").At(UiAnchor.MiddleCenter, 0f, -120f, 3f * Size, Size), isVertical: false, streams: false)
            .Fill();

        UiRect place = UiKit.ItemTemplate(menu._itemsScrollRect, Size);
        menu._tierItemTemplate = place.SceneObject.AddComponent<ESportsEventRewardTierItem>();
        // An inset of 8 on all sides makes the face 184 wide and leaves 16 between neighbouring
        // tiers.
        Image face = UiKit.Panel(place, UiStyle.Panel, UiStyle.Slant, name: "Tier").Fill(8f, 8f, 8f, 8f);
        var own = face.SceneObject.AddComponent<ImageColorSwitcher>();
        own._image = face;
        own._onColor = UiStyle.Accent;
        own._offColor = UiStyle.Panel;
        // One switcher serves both events: focus passes true and gives the accent colour, loss of
        // focus passes false and gives the panel colour.
        menu._tierItemTemplate._onFocus.Bind(own.Switch, true);
        menu._tierItemTemplate._onUnfocus.Bind(own.Switch, false);
        UiKit
            .Button(box, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 100f, UiStyle.ButtonWidth, UiStyle.ButtonHeight)
            .OnClick(menu.Continue)
            .WithText("COMMON_NEXT");
        // Comes after the list and the tier template are complete, as the menu needs both to show
        // its tiers.
        menu.Init(
            ESportsContest.Open(static contest => contest.AgentResults, hours: 40d),
            [
                new RewardListEvent
                {
                    // The same id that Open gives the event, so this reward belongs to the event
                    // on screen.
                    Event = SeriesIds.MapContests,
                    Rank = 3,
                    HasRank = true,
                },
            ]
        );
    }
}
