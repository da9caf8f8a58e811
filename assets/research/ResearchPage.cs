using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Tutorial;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.Tutorial;
using Zorvik.UI;

namespace Zorvik.Assets.Research;

/// <summary>The car's parts: what they make of it at the top, the deck in use across the screen, and below that the ways to all parts.</summary>
internal sealed class ResearchPage : IMenuArea
{
    private const float Top = MenuHeader.Height + 24f, RowTop = 452f, BelowRow = RowTop + PartCards.Height + 22f, BarHeight = 36f;

    /// <summary>Bars show so many points: more than the best cars have.</summary>
    private const float ShownPoints = 250f;

    private static readonly Navigation _free = new() { Mode = NavigationMode.Automatic };

    public static void AddTo(MenuParts menu)
    {
        UiRect box = UiKit.Box(menu.Menu, "Research").Fill();
        // They wake in this order, when the page is first opened.
        var manager = box.SceneObject.AddComponent<PerformancePartUIManager>();
        var store = box.SceneObject.AddComponent<RnDPartsPool>();
        var large = box.SceneObject.AddComponent<RnDBigCardPanel>();
        var places = box.SceneObject.AddComponent<RnDInventoryFTE>();
        var panel = box.SceneObject.AddComponent<RnDMenu>();
        manager._menu = panel;

        UiKit.Shape(box, null, UiStyle.Ink.WithAlpha(0.74f), "Shade").Fill(top: MenuHeader.Height);
        panel._stats = AddStats(box);
        AddDecks(box, panel);
        panel._deck = AddDeck(box);
        panel._mainPanel = AddWays(box, panel);
        RndInventoryPanel list = panel._inventoryPanel = AddList(box, panel, manager);
        list._unequipZone = AddWayOut(box);
        manager._partsAnchor = UiKit.Box(box, "Cards").Fill();
        store._availablePartsAnchor = UiKit.Box(box, "Store").Fill();
        store._partTemplate = PartCards.Template(store._availablePartsAnchor);
        store._availablePartsAnchor.SceneObject.SetActive(false);
        (places._inventoryRect, places._deckSocketRect) = (list._scrollRect, (UiRect)panel._deck._baseSocket.Transform);
        LessonAnchors.Mark(menu.Menu, panel._deck._baseSocket, TutorialHighlightAnchorType.firstDeckSlot);
        // What it explains lies over the cards.
        panel._stats.Transform.SetAsLastSibling();
        box.SceneObject.SetActive(false);
        ResearchStrip.Add(menu);
        AddLargeCard(UiKit.Box(menu.Menu, "Large card").Fill(), large);
        PartWindows.Add(menu);

        menu.AddPage(MenuParts.Research, MainMenuPage.RnD, "R&D_PAGE", panel, [], button =>
        {
            button._openAction.Bind(menu.Menu.StartRnD);
            LessonAnchors.Mark(menu.Menu, button, TutorialHighlightAnchorType.RnDNavButton);
            // Keys find the blueprints from everywhere.
            foreach (Selectable control in menu.Menu._initialPanel.GetComponentsInChildren<Selectable>(includeInactive: true)) control.Navigation = _free;
        });
    }

    private static StatsPanel AddStats(UiRect box)
    {
        const float width = 470f;
        Image ground = UiKit.Panel(box, UiStyle.Panel, name: "Strength").At(UiAnchor.TopLeft, UiStyle.Margin, -Top, 850f, 314f);
        var stats = ground.SceneObject.AddComponent<StatsPanel>();
        UiKit.Text(ground, UiStyle.Small, "", UiStyle.Quiet).At(UiAnchor.TopLeft, 28f, -18f, 260f, 30f).Says("R&D_INDEX");
        var index = ground.SceneObject.AddComponent<StatCounter>();
        (index._palette, index._mode) = (ResearchLook.Palette, StatCounterMode.PI);
        index._statBaseText = UiKit.Text(ground, new TypeStyle(UiStyle.Digits, 62f), "", UiStyle.Gold, UiAnchor.MiddleRight).At(UiAnchor.TopLeft, 200f, -8f, 170f, 66f);
        index._statBonusText = UiKit.Text(ground, UiStyle.Number, "").At(UiAnchor.TopLeft, 384f, -16f, 120f, 50f);
        VerticalLayout rows = UiKit.Column(ground, 6f).At(UiAnchor.TopLeft, 28f, -86f, width, 5f * BarHeight + 24f);
        RnDPerformanceStat[] shown = [RnDPerformanceStat.Power, RnDPerformanceStat.Aero, RnDPerformanceStat.Lightweight, RnDPerformanceStat.Brakes, RnDPerformanceStat.Handling];
        RnDSpiderGraph character = AddSpider(ground, radius: 96f).At(UiAnchor.MiddleRight, -30f, 0f, 280f, 280f);
        stats._stats = [index, .. shown.Select(stat => AddBar(rows, stat)), character];
        UiKit.Control<ButtonClassic>(UiKit.Shape(character, null, Color.Clear, "Question").Fill()).Calls(character.OnSpiderClicked).Navigation = default;
        character._spiderPopUp = Tooltips.AddNote(ground, "R&D_CHARACTER").At(UiAnchor.BottomRight, -30f, -190f, 560f, 184f).SceneObject;
        TooltipType[] explained = [TooltipType.RnDPower, TooltipType.RnDAero, TooltipType.RnDLightweight, TooltipType.RnDBraking, TooltipType.RnDHandling];
        for (int i = 0; i < explained.Length; i++)
            Tooltips.Add(ground, explained[i]).At(UiAnchor.TopLeft, 28f + width + 10f, -86f - i * (BarHeight + 6f) - 4f, Tooltips.Size, Tooltips.Size);
        return stats;
    }

    private static StatBar AddBar(VerticalLayout rows, RnDPerformanceStat stat)
    {
        const float name = 170f, value = 60f, change = 56f;
        UiRect row = UiKit.Box(rows, $"{stat}").Sized(height: BarHeight);
        var bar = row.SceneObject.AddComponent<StatBar>();
        (bar._palette, bar._category) = (ResearchLook.Palette, stat);
        UiKit.Shape(row, ResearchIcons.Stats[(int)stat], UiStyle.Quiet, "Kind").At(UiAnchor.MiddleLeft, 0f, 0f, 26f, 26f);
        UiKit.Fit(UiKit.Text(row, UiStyle.Small, "")).At(UiAnchor.MiddleLeft, 36f, 0f, name - 40f, 30f).Says(ResearchTexts.StatNames[(int)stat]);
        UiRect track = UiKit.Box(row, "Bar").Fill(name, 11f, value + change + 16f, 11f);
        UiKit.Shape(track, null, UiStyle.Line.WithAlpha(0.6f), "Track").Fill();
        track.SceneObject.AddComponent<RectMask>();
        // The whole scale is longer than what is in sight.
        UiRect scale = UiKit.Box(track, "Scale");
        scale.Pivot = new Vector2(0f, 0.5f);
        scale.Set(Vector2.Zero, new Vector2(RnDHelpers.REAL_MAX_STAT_VALUE / ShownPoints, 1f), Vector2.Zero, Vector2.Zero);
        (bar._baseMeter, bar._bonusMeter) = (AddMeter(scale, "Now"), AddMeter(scale, "Change"));
        bar._totalValueText = UiKit.Text(row, UiStyle.Action, "", alignment: UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, -change - 8f, 0f, value, 34f);
        bar._bonusValueContainer = UiKit.Panel(row, UiStyle.Raised, UiStyle.Slant, name: "Change").At(UiAnchor.MiddleRight, 0f, 0f, change, 28f);
        bar._bonusValueText = UiKit.Text(bar._bonusValueContainer, UiStyle.Small, "", alignment: UiAnchor.MiddleCenter).Fill();
        return bar;
    }

    private static Image AddMeter(UiRect scale, string name)
    {
        Image meter = UiKit.Shape(scale, null, UiStyle.Text, name);
        meter.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        return meter;
    }

    /// <summary>With a picture at the end of each axis.</summary>
    public static RnDSpiderGraph AddSpider(Component parent, float radius)
    {
        float icons = radius + 26f;
        UiRect place = UiKit.Box(parent, "Character");
        var spider = place.SceneObject.AddComponent<RnDSpiderGraph>();
        spider._palette = ResearchLook.Palette;
        UiRect middle = UiKit.Box(place, "Middle").At(UiAnchor.MiddleCenter, 0f, -8f, 2f * radius, 2f * radius);
        spider._spiderGraph = middle.Spider(5, radius);
        ((UiRect)spider._spiderGraph.Transform.Parent!).Fill();
        RnDPerformanceStat[] order = [RnDPerformanceStat.Power, RnDPerformanceStat.Brakes, RnDPerformanceStat.Handling, RnDPerformanceStat.Lightweight, RnDPerformanceStat.Aero];
        for (int i = 0; i < order.Length; i++)
        {
            (float y, float x) = MathF.SinCos(MathF.PI * 0.5f + i * MathF.Tau / order.Length);
            spider._iconStats.Add(UiKit.Shape(middle, ResearchIcons.Stats[(int)order[i]], Color.White, $"{order[i]}").At(UiAnchor.MiddleCenter, x * icons, y * icons, 30f, 30f));
        }
        return spider;
    }

    /// <summary>Which deck, and how many research points it takes.</summary>
    private static void AddDecks(UiRect box, RnDMenu panel)
    {
        const float height = 132f;
        Image ground = UiKit.Panel(box, UiStyle.Panel, name: "Decks").At(UiAnchor.TopRight, -UiStyle.Margin, -Top - ResearchStrip.Height - 24f, ResearchStrip.Width, height);
        HorizontalLayout title = UiKit.Row(ground, 10f).At(UiAnchor.TopLeft, 24f, -10f, 372f, 28f);
        UiKit.Text(title, UiStyle.Small, "", UiStyle.Quiet).Says("R&D_DECK");
        panel._deckSelectedIndexText = UiKit.Text(title, UiStyle.Small, "", UiStyle.Gold);
        HorizontalLayout row = UiKit.Row(ground, 14f).At(UiAnchor.TopLeft, 24f, -42f, 372f, 74f);
        panel._deckSelector = row.SceneObject.AddComponent<RnDDeckSelector>();
        panel._deckSelector._buttons = [AddDeckButton(row), AddDeckButton(row), AddDeckButton(row)];

        UiRect points = UiKit.Box(ground, "Points").At(UiAnchor.TopRight, -24f, 0f, 220f, height);
        var budget = panel._researchPointsPanel = points.SceneObject.AddComponent<RnDResearchPointsPanel>();
        budget._palette = ResearchLook.Palette;
        UiKit.Fit(UiKit.Text(points, UiStyle.Small, "", UiStyle.Quiet)).At(UiAnchor.TopLeft, 0f, -10f, 180f, 28f).Says("R&D_POINTS");
        budget._currentPoints = UiKit.Text(points, new TypeStyle(UiStyle.Digits, 56f), "", UiStyle.Sky, UiAnchor.MiddleRight).At(UiAnchor.TopLeft, -10f, -46f, 92f, 66f);
        UiKit.Text(points, UiStyle.Heading, "/", UiStyle.Quiet, UiAnchor.MiddleCenter).At(UiAnchor.TopLeft, 84f, -50f, 24f, 60f);
        budget._maxPoints = UiKit.Text(points, UiStyle.Heading, "", UiStyle.Quiet).At(UiAnchor.TopLeft, 110f, -50f, 80f, 60f);
        budget._gaugeRect = UiKit.Panel(points, UiStyle.Ink, name: "Bar").At(UiAnchor.MiddleRight, 0f, 0f, 20f, height - 32f).UiRect;
        budget._gauge = UiKit.Panel(budget._gaugeRect, UiStyle.Sky, name: "Used").Fill();
        budget._gaugeFill = budget._gauge.UiRect;
    }

    private static RnDDeckSelectorButton AddDeckButton(HorizontalLayout row)
    {
        RnDDeckSelectorButton deck = AddDeckButton<RnDDeckSelectorButton>(row, 114f, 74f);
        deck._selectionIndicator = deck._bottomHalf!.SceneObject;
        return deck;
    }

    public static T AddDeckButton<T>(Component row, float width, float height) where T : IRnDDeckSelectorButton, new()
    {
        Image face = UiKit.Panel(row, UiStyle.Raised, UiStyle.Slant, name: "Deck").Sized(width, height);
        T deck = face.SceneObject.AddComponent<T>();
        UiKit.Control<ButtonClassic>(face).Calls(deck.OnClick).Navigation = _free;
        deck._bottomHalf = UiKit.Panel(face, UiStyle.Accent, UiStyle.Slant, name: "Chosen").Fill();
        (deck._bottomHalfColorSelected, deck._bottomHalfColorUnselected) = (UiStyle.Accent, UiStyle.Raised);
        UiRect open = UiKit.Box(face, "Open").Fill(), locked = UiKit.Box(face, "Locked").Fill();
        (deck._unlockedState, deck._lockedState) = (open.SceneObject, locked.SceneObject);
        deck._deckIndexLabel = UiKit.Text(open, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter).At(UiAnchor.MiddleCenter, -width * 0.2f, 0f, 40f, 50f);
        deck._deckCategoryIcon = UiKit.Shape(open, null, Color.White, "Character").At(UiAnchor.MiddleCenter, width * 0.2f, 0f, 42f, 42f);
        (deck._indexFontColorSelected, deck._typeIconColorSelected) = (UiStyle.Text, UiStyle.Text);
        (deck._indexFontColorUnselected, deck._typeIconColorUnselected) = (UiStyle.Quiet, UiStyle.Quiet);
        UiKit.Shape(locked, UiShapes.Lock, UiStyle.Quiet, "Lock").At(UiAnchor.TopCenter, 0f, -10f, 30f, 30f);
        deck._unlockLevel = UiKit.Fit(UiKit.Text(locked, UiStyle.Small, "", UiStyle.Quiet, UiAnchor.MiddleCenter)).At(UiAnchor.BottomCenter, 0f, 6f, width - 14f, 26f)
            .Says("R&D_DECK_LEVEL").Localized();
        return deck;
    }

    private static RnDInventoryDeck AddDeck(UiRect box)
    {
        HorizontalLayout row = UiKit.Row(box, 16f, UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, -RowTop, UiStyle.Width - 2f * UiStyle.Margin, PartCards.Height);
        row.Name = "Deck";
        var deck = row.SceneObject.AddComponent<RnDInventoryDeck>();
        (deck._palette, deck._baseSocket) = (ResearchLook.Palette, PartCards.Socket(row));
        return deck;
    }

    /// <summary>Each kind of points leads to the parts that bring the most of it, and counts what is new there.</summary>
    private static SceneObject AddWays(UiRect box, RnDMenu panel)
    {
        UiRect place = UiKit.Box(box, "Ways").Fill();
        UiKit.Fit(UiKit.Text(place, UiStyle.Plain, "", UiStyle.Quiet)).At(UiAnchor.TopLeft, UiStyle.Margin + 8f, -BelowRow - 30f, 1500f, 40f).Says("R&D_PARTS_ABOUT");
        HorizontalLayout row = UiKit.Row(place, 18f).At(UiAnchor.TopLeft, UiStyle.Margin, -BelowRow - 94f, UiStyle.Width - 2f * UiStyle.Margin, 96f);
        (RnDPerformanceStat Stat, Action Open, PartCategory? News)[] ways =
        [
            (RnDPerformanceStat.Power, panel.OpenPowerInventory, PartCategory.PowerTrain), (RnDPerformanceStat.Aero, panel.OpenAeroInventory, PartCategory.Aero),
            (RnDPerformanceStat.Lightweight, panel.OpenLightweightInventory, PartCategory.Chassis), (RnDPerformanceStat.Brakes, panel.OpenBraking, PartCategory.BrakesAndStart),
            (RnDPerformanceStat.Handling, panel.OpenHandlingInventory, null),
        ];
        foreach ((RnDPerformanceStat stat, Action open, PartCategory? news) in ways)
        {
            ButtonClassic way = UiKit.Button(row, "").Sized(254f, 96f).Calls(open).Says(ResearchTexts.StatNames[(int)stat]);
            way.Navigation = _free;
            way.Words().Transform.Parent!.Fill(84f, 0f, 20f);
            UiKit.Shape(way, ResearchIcons.Stats[(int)stat], UiStyle.Gold, "Kind").At(UiAnchor.MiddleLeft, 30f, 0f, 48f, 48f);
            if (news is not { } category) continue;
            var badge = way.SceneObject.AddComponent<RnDNotification>();
            (badge._category, badge._newStuffCounterText) = (category, way.Badge());
            badge._newStuffSceneObject = badge._newStuffCounterText.Transform.Parent!.SceneObject;
            panel._notifications.Add(badge);
        }
        ButtonClassic all = UiKit.Button(row, "", isMain: true).Sized(400f, 96f).Calls(panel.OpenNoFilterInventory).Says("R&D_PARTS");
        all.Navigation = _free;
        panel._defaultSelectable = all.SceneObject;
        return place.SceneObject;
    }

    private static RndInventoryPanel AddList(UiRect box, RnDMenu panel, PerformancePartUIManager manager)
    {
        const float tabs = 60f, tab = 224f;
        UiRect place = UiKit.Box(box, "All parts").Fill();
        var list = place.SceneObject.AddComponent<RndInventoryPanel>();
        (list._stats, list._deck, list._researchPointsPanel) = (panel._stats, panel._deck, panel._researchPointsPanel);
        HorizontalLayout row = UiKit.Row(place, 14f).At(UiAnchor.TopLeft, UiStyle.Margin, -BelowRow, UiStyle.Width - 2f * UiStyle.Margin, tabs);
        var order = row.SceneObject.AddComponent<RnDInventoryTabs>();
        (order._palette, order._inventoryPanel) = (ResearchLook.Palette, list);
        (order._backgroundColorNormal, order._foregroundColorNormal) = (UiStyle.Raised, UiStyle.Text);
        (order._backgroundColorSelected, order._foregroundColorSelected) = (UiStyle.Accent, UiStyle.Text);
        (string Text, Sprite? Icon, Action Show)[] kinds =
        [
            (ResearchTexts.StatNames[0], ResearchIcons.Stats[0], order.ShowPower), (ResearchTexts.StatNames[1], ResearchIcons.Stats[1], order.ShowAero),
            (ResearchTexts.StatNames[2], ResearchIcons.Stats[2], order.ShowLightweight), (ResearchTexts.StatNames[4], ResearchIcons.Stats[4], order.ShowHandling),
            (ResearchTexts.StatNames[3], ResearchIcons.Stats[3], order.ShowBraking), ("R&D_BY_COST", null, order.ShowCost),
        ];
        order._tabs = [.. kinds.Select(kind =>
        {
            ButtonClassic button = UiKit.Button(row, "").Sized(tab, tabs).Calls(kind.Show).Says(kind.Text);
            button.Navigation = _free;
            if (kind.Icon is { } icon)
            {
                button.Words().Transform.Parent!.Fill(60f, 0f, 16f);
                UiKit.Shape(button, icon, UiStyle.Text, "Kind").At(UiAnchor.MiddleLeft, 24f, 0f, 32f, 32f);
            }
            return new RnDInventoryTabs.Tab { _background = (Image)button.TargetGraphic!, _text = button.Words() };
        })];

        ScrollView view = list._scrollRect = manager._inventoryScrollRect = UiKit.RowList(place, out HorizontalLayout content, 14f);
        view.UiRect.Pivot = new Vector2(0.5f, 1f);
        view.UiRect.Set(new Vector2(0f, 1f), Vector2.One, new Vector2(0f, -BelowRow - tabs - 16f), new Vector2(-2f * UiStyle.Margin, PartCards.Height + 52f));
        content.Padding = new Padding(12, 12, 10, 10);
        list._inventoryContentAnchor = content.UiRect;
        // Cards lie over their places and scroll with them.
        manager._inventoryPartsAnchor = UiKit.Box(content, "Cards").Apart().Fill();
        list._socketTemplate = PartCards.Socket(place).AsTemplate();
        place.SceneObject.SetActive(false);
        return list;
    }

    private static RnDUnequipZoneUI AddWayOut(UiRect box)
    {
        const float height = 92f;
        Image ground = UiKit.Shape(box, null, UiStyle.Raised, "Way out");
        ground.UiRect.Pivot = new Vector2(0.5f, 1f);
        ground.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), Vector2.Zero, new Vector2(0f, height));
        var zone = ground.SceneObject.AddComponent<RnDUnequipZoneUI>();
        Button button = UiKit.Control<Button>(ground).Calls(zone.OnPressed);
        (button.Navigation, button.Interactable) = (_free, false);
        zone._selectable = button;
        (zone._palette, zone._background) = (ResearchLook.Palette, ground);
        (zone._backgroundColorNormal, zone._backgroundColorHovering) = (UiStyle.Raised, UiStyle.Accent);
        UiKit.Text(ground, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter).Fill().Says("R&D_TAKE_OUT");
        return zone;
    }

    private static void AddLargeCard(UiRect box, RnDBigCardPanel large)
    {
        const float scale = 2.4f;
        Image shade = UiKit.Shape(box, null, UiStyle.Ink.WithAlpha(0.88f), "Large card").Fill();
        (large._root, large._cardScale) = (shade.SceneObject, scale);
        shade.Pressed(large.OnClick);
        large._anchor = UiKit.Box(shade, "Card").At(UiAnchor.MiddleCenter, -300f, 20f, 0f, 0f);
        VerticalLayout side = UiKit.Column(shade, 14f).At(UiAnchor.MiddleCenter, 220f, -134f, 540f, 300f);
        HorizontalLayout gains = UiKit.Row(side, 16f).Sized(height: 50f);
        Label[] lines = [Gain(gains, UiStyle.Good), Gain(gains, UiStyle.Good)];
        (large._diffStatValues, large._diffPIValue) = (lines, UiKit.Text(gains, UiStyle.Heading, "", UiStyle.Gold).Sized(140f, 50f));
        ButtonClassic better = side.Button("R&D_BETTER", large.OnClickUpgrade), away = side.Button("R&D_GIVE_AWAY", large.OnClickRecycle);
        foreach (ButtonClassic button in (ReadOnlySpan<ButtonClassic>)[better, away]) button.Navigation = new Navigation { Mode = NavigationMode.Vertical };
        (large._upgradeButton, large._recycleButton) = ((Image)better.TargetGraphic!, (Image)away.TargetGraphic!);
        (large._backgroundEnabledButton, large._backgroundSecondButton, large._backgroundDisabledButton) = (UiStyle.Accent, UiStyle.Raised, UiStyle.Line.WithAlpha(0.5f));
        shade.SceneObject.SetActive(false);
    }

    /// <summary>Comes and goes with its ground.</summary>
    private static Label Gain(Component row, Color color)
    {
        Image ground = UiKit.Panel(row, color.WithAlpha(0.25f), UiStyle.Slant, name: "Gain").Sized(120f, 50f);
        return UiKit.Text(ground, UiStyle.Action, "", color, UiAnchor.MiddleCenter).Fill();
    }
}
