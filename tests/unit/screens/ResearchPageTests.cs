using System.Text.Json.Nodes;
using Database;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Research;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.GameManagement;
using Zorvik.Inputs;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.Tests.Net;
using Zorvik.UI;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Screens;

/// <summary>The research page as shipped, with the services.</summary>
public sealed class ResearchPageTests : SignedInTest
{
    private sealed class Home : MainMenuPanel;

    private const int League = 3;

    private readonly UIMainMenu _menu;
    private readonly RnDMenu _page;

    public ResearchPageTests()
        : base(
            new GameRules
            {
                Tracks = [7],
                Experience = LeagueRecords.BuildExperienceRules(),
                Research = ResearchRecords.BuildRules(),
            }
        )
    {
        var research = DataAsset.Create<KivoRnDCatalog>();
        research.SetDescription(ResearchRecords.Build().Description!);
        var levels = DataAsset.Create<KivoExperienceCatalog>();
        levels.SetDescription(LeagueRecords.BuildLevels().Description!);
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.AddRange([research, levels]);
        new SceneObject("game").AddComponent<GameManager>().GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = Player;
        Change(static player =>
        {
            player["ranking"]!["leagueTier"] = League;
            player["ranking"]!["highestLeagueReached"] = League;
            player["wallet"]!["xp"] = 400;
            player["wallet"]!["resourcePoints"] = 50_000;
            player["wallet"]!["kivoTickets"] = 500;
        });

        var level = new SceneObject("Level");
        level.SetActive(false);
        Canvas screen = UiKit.Screen();
        screen.Transform.SetParent(level.Transform);
        _menu = UiKit.Box(screen, "Menu").Fill().SceneObject.AddComponent<UIMainMenu>();
        UiRect popups = UiKit.Box(screen, "Popups").Fill();
        _menu._initialPanel = UiKit.Box(_menu, "Home").Fill().SceneObject.AddComponent<Home>();
        var parts = new MenuParts(null!, level, screen, _menu, popups);
        parts.AddPage(MenuParts.Duel, MainMenuPage.Duel, "", _menu._initialPanel, []);
        ResearchPage.AddTo(parts);
        var bar = new PageBar(_menu, pages: 2);
        foreach (MenuPage page in parts.Pages)
        {
            MainMenuNavigatorButton button = bar.Add(page.Page, page.Text, page.Panel);
            page.Then?.Invoke(button);
        }
        _page = _menu.GetComponentInChildren<RnDMenu>(includeInactive: true)!;
        level.SetActive(true);
        _menu.ShowInitialPanel();
        // The home page of this test doesn't show the research slots by itself.
        _menu.ShowResearchSlots();
    }

    private static PerformancePartUIManager Cards => PerformancePartUIManager.Instance;

    /// <summary>Moves 100 random cards between deck and list. After each move, the car must have the values that the preview showed.</summary>
    [Fact]
    public void CarStatsAfterACardMoveMatchThePreview()
    {
        Give(everyOther: 2);
        RnDProfile research = Player.RndProfile;
        int all = research.GenerateOwnedPartsList().Count;
        RuntimePerformanceStats shown = default;
        _page.InventoryPanel.DeckPreviewEvent += stats => shown = stats;
        _menu.OpenPage(MainMenuPage.RnD);
        _page.OpenNoFilterInventory();
        StepFrames(2);
        var luck = new Random(5);
        int moved = 0;
        int refused = 0;
        for (int i = 0; i < 100; i++)
        {
            PerformancePartUI[] cards = [.. Cards.PerformanceParts.Where(static card => card.IsDraggable)];
            PerformancePartUI card = cards[luck.Next(cards.Length)];
            PerformancePartSocketUI[] places =
            [
                .. _page
                    .Deck.Sockets.Concat(_page.InventoryPanel.Sockets)
                    .Where(place => !place.IsLocked && place.AreCompatible(card) && place != card.CurrentSocket),
            ];
            IRnDHoverable target =
                card.CurrentSocket!.Type == SlotType.Deck && luck.Next(4) == 0
                    ? _page.InventoryPanel._unequipZone
                    : places[luck.Next(places.Length)];
            int[] before = Deck();
            Cards.PressPart(card);
            Cards.OnSelected(target);
            RuntimePerformanceStats expected = shown;
            bool isAllowed =
                target is not PerformancePartSocketUI socket || socket.GetSnapAuthorization(card) == PartSnapAuthorization.Authorized;
            Cards.PlacePickedPart(target);
            StepFrames(1);
            if (isAllowed)
                moved++;
            else
                refused++;
            if (isAllowed)
                Assert.Equal(expected, research.ComputePerformanceStats(research.Deck));
            else
                Assert.Equal(before, Deck());
            Assert.InRange(RnDHelpers.ComputeUsedResearchPoints(), 0, RnDHelpers.GetCurrentMaxResearchPoints());
            Assert.Equal(all, research.Deck.Concat(research.Inventory).Count(static slot => slot.Part is not null));
            Assert.Equal(all, Cards.PerformanceParts.Select(static shownCard => shownCard.Part?.UniqueID).OfType<int>().Distinct().Count());
            Assert.All(_page.Deck.Sockets, static place => Assert.Same(place.Slot?.Part, place.PartUI?.Part));
        }
        Assert.True(moved > 30 && refused > 3, $"{moved} moves, {refused} refused");

        // Leaving the page sends the moves to the services.
        int[] deck = Deck();
        _page.OnBackButtonClicked();
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(deck, Deck());
        Assert.True(_menu._navigator.SceneObject.ActiveSelf);

        int[] Deck() => [.. research.Deck.Select(static slot => slot.Part?.UniqueID ?? 0)];
    }

    /// <summary>
    /// A legendary part improves the standard parts in the deck. While its card is over a slot of the deck, each standard card shows its own bonus,
    /// and the legendary card shows the total. A card that would be replaced gets no bonus.
    /// </summary>
    [Fact]
    public void CardsShowTheBonusOfALegendaryPart()
    {
        Give(everyOther: 1);
        _menu.OpenPage(MainMenuPage.RnD);
        _page.OpenCostInventory();
        StepFrames(2);
        PerformancePartUI[] owned =
        [
            .. _page
                .InventoryPanel.Sockets.Select(static socket => socket.PartUI)
                .OfType<PerformancePartUI>()
                .Where(static card => card.IsDraggable),
        ];
        (PerformancePartUI legendary, PerformancePartUI[] others) = owned
            .Where(static card => card.Part!.IsLegendary)
            .Select(card => (card, owned.Where(other => Gain(other, card) > 0).Take(2).ToArray()))
            .First(static found => found.Item2.Length == 2);
        for (int i = 0; i < 2; i++)
        {
            Cards.PressPart(others[i]);
            Cards.PlacePickedPart(_page.Deck.Sockets[i]);
            StepFrames(1);
        }
        others = [.. _page.Deck.Parts];
        Assert.Equal(2, others.Length);
        int first = Gain(others[0], legendary);
        int second = Gain(others[1], legendary);
        Cards.PressPart(legendary);
        foreach ((int place, int[] gains) in new[] { (0, new[] { 0, second }), (2, [first, second]) })
        {
            Cards.OnSelected(_page.Deck.Sockets[place]);
            Assert.Equal(gains, others.Select(static card => card._singleStatLegendaryLayer.ActiveSelf ? card.BonusStat.VehiclePI : 0));
            Assert.Equal(gains.Sum(), legendary.BonusStat.VehiclePI);
        }
        Cards.OnSelected(null);
        Assert.All(others, static card => Assert.False(card._singleStatLegendaryLayer.ActiveSelf));
        Assert.Equal(first + second, legendary.BonusStat.VehiclePI);
        Cards.ReturnPickedPart();
        _page.Exit();
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));

        static int Gain(PerformancePartUI card, PerformancePartUI legendary) =>
            RnDInventoryDeck.ComputeStandardPartBonusStats(card.Part, legendary.Part!.CurrentStats).VehiclePI;
    }

    /// <summary>While a part is picked, the up key leads to the first free slot of the car.</summary>
    [Fact]
    public void UpKeyMovesAPickedPartToTheFirstFreeSlot()
    {
        Give(everyOther: 2);
        _menu.OpenPage(MainMenuPage.RnD);
        _page.OpenNoFilterInventory();
        StepFrames(2);
        IReadOnlyList<PerformancePartSocketUI> places = _page.Deck.Sockets;
        Selectable? above = null;
        foreach (int place in new[] { 0, 2 })
        {
            PerformancePartUI card = _page.InventoryPanel.Sockets[0].PartUI!;
            above = Above(card);
            Cards.PressPart(card);
            Assert.Same(places[place == 0 ? 0 : 1]._selectable, Above(card));
            Cards.PlacePickedPart(places[place]);
            StepFrames(2);
        }
        // The up key leads to the tabs if no part is picked, or if the picked part comes from the car.
        Assert.Contains(above, _page.InventoryPanel.GetComponentsInChildren<ButtonClassic>());
        Cards.PressPart(places[0].PartUI!);
        Assert.Same(above, Above(_page.InventoryPanel.Sockets[0].PartUI!));
        _page.Exit();
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));

        static Selectable? Above(PerformancePartUI card) => card.GetComponent<Selectable>()!.FindSelectableOnUp();
    }

    /// <summary>Cards are dragged up into the car and down into the list. Dragging sideways scrolls the list, and a tap enlarges the card.</summary>
    [Fact]
    public void CardsCanBeDraggedBetweenDeckAndList()
    {
        Give(everyOther: 2);
        _menu.OpenPage(MainMenuPage.RnD);
        _page.OpenCostInventory();
        StepFrames(2);
        PerformancePartUI card = _page.InventoryPanel.Sockets[0].PartUI!;
        PerformancePartSocketUI place = _page.Deck.Sockets[1];
        Drag(card, card.Transform.Position + new Vector3(300f, 40f, 0f));
        Assert.Equal(SlotType.Inventory, card.CurrentSocket!.Type);
        Assert.Equal(0, RnDHelpers.ComputeUsedSlots(Player.RndProfile));
        Drag(card, place.Transform.Position);
        Assert.Same(card, place.PartUI);
        Assert.Same(card.Part, Player.RndProfile.Deck[1].Part);
        Assert.Equal(0f, Vector3.Distance(place.Transform.Position, card.Transform.Position), 0.01f);

        // Dropped outside, the card returns to its slot.
        Drag(card, new Vector3(-400f, 2000f, 0f));
        Assert.Same(place, card.CurrentSocket);
        Assert.Equal(0f, Vector3.Distance(place.Transform.Position, card.Transform.Position), 0.01f);
        Drag(card, _page.InventoryPanel._unequipZone.Transform.Position + new Vector3(0f, 40f, 0f));
        Assert.Equal(SlotType.Inventory, card.CurrentSocket!.Type);
        Assert.Null(Player.RndProfile.Deck[1].Part);

        var tap = new PointerEventData(null) { Position = (Vector2)card.Transform.Position };
        card.OnPointerDown(tap);
        card.OnPointerUp(tap);
        card.OnPointerClick(tap);
        Assert.True(RnDBigCardPanel.Instance.IsBigCardEnabled);
        // The large card can't be dragged to a slot. Pressing it closes it.
        PerformancePartUI large = RnDBigCardPanel.Instance._anchor.GetComponentInChildren<PerformancePartUI>()!;
        Drag(large, place.Transform.Position);
        large.OnSubmit(tap);
        Assert.Equal(0, RnDHelpers.ComputeUsedSlots(Player.RndProfile));
        Assert.Null(Cards.PickedPart);
        Assert.False(RnDBigCardPanel.Instance.IsBigCardEnabled);
        _page.OnBackButtonClicked();
        Assert.Equal(RnDMenu.Mode.Main, _page.CurrentMode);
        Assert.False(RnDBigCardPanel.Instance.IsBigCardEnabled);
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));

        static void Drag(PerformancePartUI card, Vector3 to)
        {
            const int steps = 20;
            Vector3 from = card.Transform.Position;
            var pointer = new PointerEventData(null) { Position = (Vector2)from, PressPosition = (Vector2)from };
            card.OnPointerDown(pointer);
            for (int i = 1; i <= steps; i++)
            {
                var position = (Vector2)Vector3.Lerp(from, to, i / (float)steps);
                pointer.Delta = position - pointer.Position;
                pointer.Position = position;
                if (i == 1)
                    card.OnBeginDrag(pointer);
                card.OnDrag(pointer);
                StepFrames(1);
            }
            card.OnPointerUp(pointer);
            card.OnPointerClick(pointer);
            card.OnEndDrag(pointer);
            StepFrames(30);
        }
    }

    /// <summary>
    /// The player opens another deck while a card is picked. The cards still show the stat by which they are sorted, except cards that can be
    /// upgraded.
    /// </summary>
    [Fact]
    public void SwitchingDecksKeepsTheSortedStatVisible()
    {
        Change(static player => player["wallet"]!["xp"] = 9000);
        Give(everyOther: 2, copies: 1);
        RnDProfile research = Player.RndProfile;
        _menu.OpenPage(MainMenuPage.RnD);
        _page.OpenPowerInventory();
        StepFrames(2);
        foreach (int deck in new[] { 1, 0 })
        {
            PerformancePartUI card = Cards.PerformanceParts.First(static card => card.IsDraggable);
            Cards.PressPart(card);
            Cards.PlacePickedPart(_page.Deck.Sockets[0]);
            card = Cards.PerformanceParts.First(other => other.IsDraggable && other != card);
            Cards.PressPart(card);
            Cards.OnSelected(_page.Deck.Sockets[1]);
            _page._deckSelector.Buttons[deck].OnClick();
            StepFrames(2);
            Assert.Equal(Enumerable.Range(0, 3).Select(FindCategory), Enumerable.Range(0, 3).Select(research.GetDeckCategoryIndex));
            Assert.All(Cards.PerformanceParts.Where(static card => card.Part?.IsUpgradable() == false), static card =>
                Assert.True(card._statPointsIndicator.SceneObject.ActiveSelf)
            );
        }
        _page.Exit();
        Assert.All(Cards.PerformanceParts, static card => Assert.False(card._statPointsIndicator.SceneObject.ActiveSelf));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));

        int FindCategory(int deck) => RnDHelpers.ComputeDeckCategoryIndex(research.ComputePerformanceStats(research.Decks[deck]));
    }

    /// <summary>A player who collects new parts while moving others keeps both changes, and sees both.</summary>
    [Fact]
    public void CardMoveIsKeptWhenNewPartsArrive()
    {
        Give(everyOther: 4);
        Assert.True(
            SendRequest(new GSDropLootBoxRequest_dbg(Player, PartRarity.Rare, [ResearchRecords.BuildRules().Parts.Keys.ElementAt(1)], null))
        );
        ResearchManagerUI research = ResearchManagerUI.Instance;
        research.InitSlots(Player.RndProfile);
        _menu.OpenPage(MainMenuPage.RnD);
        _page.OpenNoFilterInventory();
        StepFrames(1);
        PerformancePartUI card = _page.InventoryPanel.Sockets[0].PartUI!;
        int moved = card.Part!.PartDescUID;
        int all = Player.RndProfile.GenerateOwnedPartsList().Count;
        Cards.PressPart(card);
        Cards.PlacePickedPart(_page.Deck.Sockets[2]);
        research._slotUIs[0].OnButtonClicked();
        research._slotUIs[0]._researchPopup.OnStartResearchClicked();
        _page.OpenNoFilterInventory();
        Assert.False(_page.IsDragAuthorized);
        StepUntil(() => research._slotUIs[0].State == ResearchSlotState.Researching && _page.IsDragAuthorized);
        research._slotUIs[0].OnButtonClicked();
        research._slotUIs[0]._fastTrackPopup.OnFastTrack();
        StepUntil(() => research._researchFinishedMenu.IsOpen);
        research._researchFinishedMenu.Hide();
        _page.OpenNoFilterInventory();
        StepFrames(1);
        Assert.Equal(moved, _page.Deck.Sockets[2].PartUI?.Part?.PartDescUID);
        Assert.Equal(moved, Player.RndProfile.Deck[2].Part?.PartDescUID);
        Assert.Equal(all + 1, Cards.PerformanceParts.Count(static shown => shown.Part is not null));
        _page.Exit();
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
    }

    /// <summary>Card moves that weren't sent before the game closed are sent at the next launch.</summary>
    [Fact]
    public void UnsentCardMovesAreSentAtTheNextLaunch()
    {
        Give(everyOther: 4);
        _menu.OpenPage(MainMenuPage.RnD);
        _page.OpenNoFilterInventory();
        StepFrames(1);
        PerformancePartUI card = _page.InventoryPanel.Sockets[0].PartUI!;
        int moved = card.Part!.PartDescUID;
        Cards.PressPart(card);
        Cards.PlacePickedPart(_page.Deck.Sockets[1]);
        Component.Quit(_page);
        // At the next launch, there are no moves in memory.
        Player.RndProfile.SetMovesSent(true);
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Null(Player.RndProfile.Deck[1].Part);
        for (int launch = 0; launch < 2; launch++)
        {
            UnsentDecks.Send(Player);
            Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
            Assert.Equal(moved, Player.RndProfile.Deck[1].Part?.PartDescUID);
            Assert.False(StoredPrefsHelper.TryGetString("UnsentDecks", out _));
        }
    }

    /// <summary>The window is closed and opened for another part before the services respond.</summary>
    [Fact]
    public void UpgradeResponseAppliesOnlyToItsOwnPart()
    {
        Give(everyOther: 3, copies: 40);
        _menu.OpenPage(MainMenuPage.RnD);
        PerformancePart[] parts = [.. Player.RndProfile.GenerateOwnedPartsList().Where(static part => part.IsUpgradable()).Take(2)];
        RnDUpgradeMenu window = RnDUpgradeMenu.Instance;
        List<string> events = [];
        RnDUpgradeMenu.PartUpgradedEvent += (part, count) => events.Add($"{Array.IndexOf(parts, part)} took {count}");
        Open(0);
        int copies = parts[0].GetRequiredPartCount();
        window.OnUpgradeClicked();
        window.OnUpgradeClicked();
        window.Hide();
        // Nothing seems to have happened, so the player presses again.
        Open(0);
        window.OnUpgradeClicked();
        window.Hide();
        Open(1);
        StepUntil(() => events.Count > 0);
        StepFrames(20);
        Assert.Equal([$"0 took {copies}"], events);
        Assert.Equal(2, parts[0].Level);
        Assert.Equal(1, parts[1].Level);
        Assert.True(window._preUpdatePanel.ActiveSelf);
        Assert.False(window._postUpdatePanel.ActiveSelf);
        window.OnUpgradeClicked();
        StepUntil(() => events.Count > 2);
        Assert.Equal((2, true), (parts[1].Level, window._postUpdatePanel.ActiveSelf));
        // The card first shows the copies for this upgrade, then those for the next level.
        Label left = window._postUpgradeState.Front!._partCountText!;
        Assert.Equal($"{copies}/{copies}", left.Text);
        StepUntil(() => left.Text == $"{parts[1].PartCount}/{parts[1].GetRequiredPartCount()}");

        void Open(int part)
        {
            window.Init(parts[part], (success, _) => events.Add($"{part}: {success}"));
            window.Show();
        }
    }

    /// <summary>Arrow keys lead from the first control to all others, on the page and in the list of all parts.</summary>
    [Fact]
    public void ArrowKeysReachAllControlsOfTheResearchPage()
    {
        Give(everyOther: 4);
        Assert.True(SendRequest(new GSDropLootBoxRequest_dbg(Player, PartRarity.Rare, [], null)));
        ResearchManagerUI.Instance.InitSlots(Player.RndProfile);
        _menu.OpenPage(MainMenuPage.RnD);
        foreach (bool isList in new[] { false, true })
        {
            if (isList)
                _page.OpenNoFilterInventory();
            StepFrames(2);
            Selectable first = _menu.GetFirstSelectable()!.GetComponent<Selectable>()!;
            Assert.Equal(isList, first.GetComponent<PerformancePartUI>() is not null);
            HashSet<Selectable> reached = FindReachable(first);
            IEnumerable<Selectable> missed = Selectable.All.Where(control => IsMeantForKeys(control) && !reached.Contains(control));
            Assert.Empty(missed.Select(static control => $"{control.Transform.Parent?.Name}/{control.Name}"));
        }
        _page.CloseInventory();
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));

        bool IsMeantForKeys(Selectable control) =>
            control.IsInteractable() && control.Navigation.Mode != NavigationMode.None && control.Transform.IsChildOf(_menu.Transform);
    }

    private static HashSet<Selectable> FindReachable(Selectable start)
    {
        HashSet<Selectable> reached = [start];
        var open = new Queue<Selectable>(reached);
        while (open.TryDequeue(out Selectable? at))
        {
            Selectable?[] neighbours =
            [
                at.FindSelectableOnLeft(),
                at.FindSelectableOnRight(),
                at.FindSelectableOnUp(),
                at.FindSelectableOnDown(),
            ];
            foreach (Selectable? next in neighbours)
                if (next is not null && reached.Add(next))
                    open.Enqueue(next);
        }
        return reached;
    }

    [Fact]
    public void SelectedCardScrollsIntoView()
    {
        new SceneObject("devices").AddComponent<ZorvikInputManager>();
        new SceneObject("events").AddComponent<EventSystem>().SceneObject.AddComponent<ZorvikStandaloneInputModule>();
        Give(everyOther: 4);
        _menu.OpenPage(MainMenuPage.RnD);
        _page.OpenNoFilterInventory();
        StepFrames(2);
        ScrollView view = Cards.InventoryScrollRect;
        var last = (UiRect)_page.InventoryPanel.Sockets.MaxBy(static socket => socket.Transform.SiblingIndex)!.PartUI!.Transform;
        Assert.False(view.IsItemVisible(last, entirelyVisible: false));
        EventSystem.Current!.Select(last.SceneObject);
        StepFrames(60);
        Assert.Equal(0f, view.GetItemDeltaFromViewport(last, UiAxis.Horizontal), 0.1f);
    }

    [Fact]
    public void DeckCanBeChosenWhileARaceLoads()
    {
        RnDTransitionDeckSelector choice = DeckChoice.Add(UiKit.Screen());
        StepFrames(1);
        Change(static player => player["wallet"]!["xp"] = 9000);
        Assert.True(SendRequest(new GSSaveDeckForTrackRequest(1, 7, null)));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        RnDProfile research = Player.RndProfile;
        var race = new SceneObject("race").AddComponent<SingleRaceMode>();
        // Track 7 has a stored deck. Track 8 has none, so the selected deck stays the same.
        foreach ((int track, int deck) in new[] { (7, 1), (8, 1) })
        {
            race.Track = new Kivo.Catalogs.KivoTrack(track);
            choice.OnPrestartQueued(race, new QueuedAsyncOperations());
            Assert.Equal(deck, research.GetSelectedDeckIndex());
        }
        race.DeckSelectionOperation = new DeckSelectionAsyncOperation(4f);
        race.DeckSelectionOperation.Execute();
        StepFrames(2);
        Assert.Equal((true, 1), (choice._root.SceneObject.ActiveSelf, race._deckIndex));
        // A sound plays if the chosen deck changes the car.
        SoundSource sounds = new SceneObject("Sounds", typeof(SoundSource)).GetComponent<SoundSource>()!;
        var soundManager = sounds.SceneObject.AddComponent<UISoundManager>();
        soundManager._uiSoundActions =
        [
            new()
            {
                SoundAction = UISoundManager.UISoundAction.ChangePerfStats,
                Clip = new SoundClip("Other car", new float[4800], 1, 48000),
            },
        ];
        research.Decks[0][0].SetPart(new PerformancePart(ResearchRecords.Places.First().UID, level: 1));
        choice.Buttons[2].OnClick();
        Assert.False(sounds.IsPlaying);
        choice.Buttons[0].OnClick();
        Assert.True(sounds.IsPlaying);
        Assert.Equal((0, 0), (research.GetSelectedDeckIndex(), race._deckIndex));
        choice.OnConfirmed();
        StepFrames(3);
        Assert.False(choice._root.SceneObject.ActiveSelf);
    }

    [Fact]
    public void DeckSelectorShowsTheRemainingTimeBeforeADuel()
    {
        var choice = new SceneObject("choice").AddComponent<Kivo.Transition.UI.KivoDeckSelector>();
        choice._selectedLabel = UiKit.Text(UiKit.Screen(), UiStyle.Plain, "");
        choice._remainingTimeLabel = UiKit.Text(UiKit.Screen(), UiStyle.Plain, "");
        choice._root = new SceneObject("root");
        StepFrames(1);
        Assert.Equal((false, "Selected : none"), (choice._root.ActiveSelf, choice._selectedLabel.Text));
        var duel = new SceneObject("duel").AddComponent<DuelRaceMode>();
        duel.DeckSelectionOperation = new DeckSelectionAsyncOperation(4.2f);
        choice.OnPrestartQueued(duel, new QueuedAsyncOperations());
        duel.DeckSelectionOperation.Execute();
        StepFrames(1);
        choice.SelectDeck2();
        Assert.True(choice._root.ActiveSelf);
        Assert.Equal("5s", choice._remainingTimeLabel.Text);
        Assert.Equal("Selected : Deck #2", choice._selectedLabel.Text);
        duel.DeckSelectionOperation.Finish();
        StepFrames(2);
        Assert.False(choice._root.ActiveSelf);
    }

    [Fact]
    public void BlueprintIsResearchedAndItsPartsAreShown()
    {
        StepFrames(1);
        ResearchManagerUI research = ResearchManagerUI.Instance;
        ResearchSlotUI[] places = [.. research._slotUIs];
        Assert.True(places[0].SceneObject.ActiveSelf);
        Assert.True(places[1].SceneObject.ActiveSelf);
        Assert.True(places[2].SceneObject.ActiveSelf);
        Assert.False(places[3].SceneObject.ActiveSelf);
        Assert.False(places[0]._button.Interactable);
        Assert.True(SendRequest(new GSDropLootBoxRequest_dbg(Player, PartRarity.Rare, [], null)));
        Assert.True(SendRequest(new GSDropLootBoxRequest_dbg(Player, PartRarity.Regular, [], null)));
        research.InitSlots(Player.RndProfile);

        // The shop has no description of this blueprint, but research can still start.
        places[0].OnButtonClicked();
        places[0]._researchPopup.OnStartResearchClicked();
        StepUntil(() => places[0].State == ResearchSlotState.Researching);
        // Only one blueprint can be researched at a time, so the second slot offers to speed up the first.
        FastTrackResearchUI hurry = places[0]._fastTrackPopup;
        places[1].OnButtonClicked();
        Assert.True(hurry._otherResearchText.ActiveSelf);
        int finished = 0;
        research.ResearchFinishedEvent += () => finished++;
        hurry.OnFastTrack();
        hurry.OnFastTrack();
        StepUntil(() => research._researchFinishedMenu.IsOpen);
        Assert.False(hurry.IsShown);
        Assert.Equal(ResearchSlotState.Empty, places[0].State);
        Assert.Equal(3, Player.RndProfile.GenerateOwnedPartsList().Sum(static part => part.PartCount));
        for (int i = 0; i < 5; i++)
            research._researchFinishedMenu.OnButtonClicked();
        Assert.Equal((false, 1), (research._researchFinishedMenu.IsOpen, finished));
    }

    /// <summary>The player leaves the page before the parts of a blueprint arrive. The blueprint's slot must be empty afterwards.</summary>
    [Fact]
    public void ResearchSlotIsEmptyIfItsPartsArriveAfterLeavingThePage()
    {
        new SceneObject("Clock").AddComponent<ZorvikTime>()._InitializeReference(DateTime.UtcNow);
        Change(static player =>
        {
            foreach (JsonObject slot in Blueprints.SlotsOf(player).Take(2))
            {
                slot[Keys.RnD.Rarity.Value] = 0;
                slot[Keys.RnD.ResearchState.Value] = Blueprints.Researching;
                slot[Keys.RnD.ResearchStartTime.Value] = 1;
            }
        });
        ResearchManagerUI research = ResearchManagerUI.Instance;
        research.InitSlots(Player.RndProfile);
        foreach (ResearchSlotUI place in research._slotUIs.Take(2))
        {
            StepUntil(() => place.State == ResearchSlotState.Finished);
            place.OnButtonClicked();
            _menu.HideResearchSlots();
            StepUntil(() => research._researchFinishedMenu.IsOpen);
            research._researchFinishedMenu.Hide();
            _menu.ShowResearchSlots();
            Assert.Equal(ResearchSlotState.Empty, place.State);
        }
    }

    /// <summary>The player has changed the car on another machine in the meantime.</summary>
    [Fact]
    public void ReopenedResearchPageShowsTheCurrentCarStats()
    {
        Give(everyOther: 3);
        Label index = _page._stats._stats.OfType<StatCounter>().First(static counter => counter._mode == StatCounterMode.PI)._statBaseText!;
        _menu.OpenPage(MainMenuPage.RnD);
        string before = index.Text;
        _menu.OpenPage(MainMenuPage.Duel);
        Change(static player =>
        {
            var parts = new PlayerParts(player);
            parts.Decks[0][0] = parts.All[0].UID;
            parts.Save(ResearchRecords.BuildRules().DeckSlotsPerLeague[League]);
        });
        _menu.OpenPage(MainMenuPage.RnD);
        Assert.NotEqual(before, index.Text);
        Assert.Equal($"{Player.RndProfile.ComputePerformanceStats(Player.RndProfile.Deck).VehiclePI}", index.Text);
    }

    /// <summary>Cards are reused. A locked card must not show the rating of its previous part.</summary>
    [Fact]
    public void LockedCardsShowNoRating()
    {
        Give(everyOther: 3);
        Change(static player => player["ranking"]!["leagueTier"] = 8);
        _menu.OpenPage(MainMenuPage.RnD);
        for (int i = 0; i < 3; i++)
        {
            _page.OpenNoFilterInventory();
            StepFrames(2);
            PerformancePartUI[] locked = [.. Cards.PerformanceParts.Where(static card => card.State == PerformancePartState.Locked)];
            Assert.NotEmpty(locked);
            Assert.All(locked, static card => Assert.Equal("", card._notFoundPI.Text));
            _page.CloseInventory();
            StepFrames(2);
        }
    }

    [Fact]
    public void RecycledPartIsNotMarkedAsNew()
    {
        Give(everyOther: 3);
        _menu.OpenPage(MainMenuPage.RnD);
        RnDRecycleMenu window = RnDRecycleMenu.Instance;
        window.Init(Player.RndProfile.GenerateOwnedPartsList().Find(static part => part.IsRecyclable())!, null);
        window.Show();
        window.OnRecycleClicked();
        StepUntil(() => window._postUpdatePanel.ActiveSelf);
        Assert.False(window._postRecycleOverview.Front!._newPartFeedbackDisplay!.ActiveSelf);
    }

    /// <summary>A player with too few tickets is sent to the shop, and can try again afterwards.</summary>
    [Fact]
    public void ResearchIsNotSpedUpWithoutTickets()
    {
        StepFrames(1);
        Change(static player => player["wallet"]!["kivoTickets"] = 0);
        var slot = new ResearchSlot();
        long now = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
        Assert.True(slot.SetFromJSON(JSONNode.Parse($$"""{"UID":1,"rarity":1,"researchStartTime":{{now}},"researchState":2}""")));
        List<bool> results = [];
        ResearchSlot.FastTrackFinishedEvent += (success, _) => results.Add(success);
        FastTrackResearchUI hurry = ResearchManagerUI.Instance._slotUIs[0]._fastTrackPopup;
        for (int i = 0; i < 2; i++)
        {
            hurry.Init(slot, isCurrentResearch: true);
            hurry.OnFastTrack();
            Assert.Equal((false, i + 1), (hurry.IsShown, results.Count));
        }
        Assert.DoesNotContain(true, results);
    }

    /// <summary>Gives the player every n-th part of the game, with the given number of copies.</summary>
    private void Give(int everyOther, int copies = 3) =>
        Change(player =>
        {
            var parts = new PlayerParts(player);
            foreach (int part in ResearchRecords.BuildRules().Parts.Keys.Where((_, i) => i % everyOther == 0))
                parts.Add(part);
            foreach (PlayerPart part in parts.All)
                part.Count = copies;
            parts.Save(ResearchRecords.BuildRules().DeckSlotsPerLeague[League]);
        });
}
