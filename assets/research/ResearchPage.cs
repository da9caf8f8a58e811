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

/// <summary>The research page: the car, a bar with its equipped parts, and tiles that open the list of all parts.</summary>
internal sealed class ResearchPage : IMenuArea
{
    private const float TileWidth = 254f;
    private const float TileHeight = 84f;
    private const float TileGap = 18f;
    private const float TabHeight = 60f;
    private const float Edge = 20f;

    // Heights in canvas units. While the list of parts is open, the tiles are further up by Rise.
    private const float TilesUp = PageBar.Height + 28f;
    private const float ListUp = 36f;
    private const float ListHeight = PartCards.Height + 62f;
    private const float Rise = ListUp + ListHeight + 6f - TilesUp;

    private const float BenchHeight = TilesUp + TileHeight + Edge + PartCards.Height + Edge;

    /// <summary>A tile's bar is full at this number of points. Decks for a single stat can have more.</summary>
    private const float ShownPoints = 250f;

    private static readonly Navigation _free = new() { Mode = NavigationMode.Automatic };

    public static void AddTo(MenuParts menu)
    {
        UiRect box = UiKit.Box(menu.Menu, "Research").Fill();
        // The components are activated in this order when the page is first opened.
        var manager = box.SceneObject.AddComponent<PerformancePartUIManager>();
        var store = box.SceneObject.AddComponent<RnDPartsPool>();
        var large = box.SceneObject.AddComponent<RnDBigCardPanel>();
        var places = box.SceneObject.AddComponent<RnDInventoryFTE>();
        var panel = box.SceneObject.AddComponent<RnDMenu>();
        manager._menu = panel;

        DuelPages.ShadeLeft(box);
        UiRect bench = UiKit.Box(box, "Bench");
        bench.Pivot = Vector2.Zero;
        bench.Set(Vector2.Zero, new Vector2(1f, 0f), Vector2.Zero, new Vector2(0f, BenchHeight));
        UiKit.Shape(bench, null, UiStyle.Ink.WithAlpha(0.96f), "Ground").Fill(bottom: -Rise);
        AddDecks(bench, panel);
        panel._deck = AddDeck(bench);
        panel._stats = AddStats(box);
        panel._mainPanel = AddCategoryTiles(box, panel);
        RndInventoryPanel list = panel._inventoryPanel = AddList(box, panel, manager);
        list._unequipZone = AddUnequipZone(box);
        manager._partsAnchor = UiKit.Box(box, "Cards").Fill();
        store._availablePartsAnchor = UiKit.Box(box, "Store").Fill();
        store._partTemplate = PartCards.Template(store._availablePartsAnchor);
        store._availablePartsAnchor.SceneObject.SetActive(false);
        places._inventoryRect = list._scrollRect;
        places._deckSocketRect = (UiRect)panel._deck._baseSocket.Transform;
        TutorialAnchors.Mark(menu.Menu, panel._deck._baseSocket, TutorialHighlightAnchorType.firstDeckSlot);
        // The explanations of the car's stats cover the cards.
        panel._stats.Transform.SetAsLastSibling();
        box.SceneObject.SetActive(false);
        ResearchStrip.Add(menu);
        AddLargeCard(UiKit.Box(menu.Menu, "Large card").Fill(), large);
        PartWindows.Add(menu);

        menu.AddPage(MenuParts.Research, MainMenuPage.RnD, "R&D_PAGE", panel, [], button =>
        {
            button._openAction.Bind(menu.Menu.StartRnD);
            TutorialAnchors.Mark(menu.Menu, button, TutorialHighlightAnchorType.RnDNavButton);
            // The player's blueprints are also shown on the duel page. Automatic navigation lets the keyboard reach them from every control there.
            foreach (Selectable control in menu.Menu._initialPanel.GetComponentsInChildren<Selectable>(includeInactive: true))
                control.Navigation = _free;
        });
    }

    /// <summary>Adds the car's performance index and its strengths. Each icon has an explanation.</summary>
    private static StatsPanel AddStats(UiRect box)
    {
        const float size = 250f;
        UiRect place = UiKit.Box(box, "Strength").Fill();
        var stats = place.SceneObject.AddComponent<StatsPanel>();
        (Label subject, Label strength) = PageTitle.Add(place);
        subject.WithText("R&D_INDEX");
        var index = place.SceneObject.AddComponent<StatCounter>();
        index._palette = ResearchLook.Palette;
        index._mode = StatCounterMode.PI;
        index._statBaseText = strength;
        index._statBonusText = UiKit
            .Text(place, UiStyle.Heading, "")
            .At(UiAnchor.TopLeft, UiStyle.Margin + 56f, -MenuHeader.Height - 184f, 200f, 50f);
        RnDSpiderGraph character = AddSpider(place, radius: 80f)
            .At(UiAnchor.TopLeft, UiStyle.Margin + 330f, -MenuHeader.Height - 24f, size, size);
        stats._stats = [index, character];
        // The area between the icons opens the explanation of the whole chart.
        Image question = UiKit.Shape(character, null, Color.Clear, "Question").At(UiAnchor.MiddleCenter, 0f, -8f, 144f, 144f);
        UiKit.Control<ButtonClassic>(question).OnClick(character.OnSpiderClicked).Navigation = default;
        character._spiderPopUp = Below(Tooltips.AddNote(place, "R&D_CHARACTER")).SceneObject;
        TooltipType[] explained =
        [
            TooltipType.RnDPower,
            TooltipType.RnDBraking,
            TooltipType.RnDHandling,
            TooltipType.RnDLightweight,
            TooltipType.RnDAero,
        ];
        for (int i = 0; i < explained.Length; i++)
        {
            Tooltips
                .Explain(character._iconStats[i], explained[i], Below(UiKit.Panel(place, UiStyle.Raised, name: "Note")))
                .WithTouchArea();
        }
        return stats;

        static Image Below(Image note) => note.At(UiAnchor.TopLeft, UiStyle.Margin, -MenuHeader.Height - 24f - size, 600f, 150f);
    }

    /// <summary>Adds a tile that shows the car's points in one stat. Pressing the tile shows the list of parts, sorted by this stat.</summary>
    private static ButtonClassic AddTile(HorizontalLayout row, StatsPanel stats, RnDPerformanceStat stat, Action open)
    {
        const float left = 84f;
        ButtonClassic tile = UiKit.Button(row, "").Sized(TileWidth, TileHeight, flexible: 1f).OnClick(open);
        tile.Navigation = _free;
        tile.GetLabel().FontSize = 25f;
        tile.GetLabel().Alignment = UiAnchor.MiddleLeft;
        tile.WithText(ResearchTexts.StatNames[(int)stat]).GetLabel().Transform.Parent!.Fill(left, 42f, 34f, 8f);
        UiKit.Shape(tile, ResearchIcons.Stats[(int)stat], UiStyle.Gold, "Kind").At(UiAnchor.MiddleLeft, 26f, 0f, 46f, 46f);
        var bar = tile.SceneObject.AddComponent<StatBar>();
        bar._palette = ResearchLook.Palette;
        bar._category = stat;
        bar._totalValueText = UiKit.Text(tile, UiStyle.Number, "").At(UiAnchor.BottomLeft, left - 6f, 8f, 80f, 36f);
        bar._bonusValueContainer = UiKit
            .Panel(tile, UiStyle.Raised, UiStyle.Slant, name: "Change")
            .At(UiAnchor.TopRight, 4f, 12f, 70f, 34f);
        bar._bonusValueText = UiKit.Text(bar._bonusValueContainer, UiStyle.Plain, "", alignment: UiAnchor.MiddleCenter).Fill();
        UiRect scale = UiKit.Box(tile, "Bar").Fill();
        scale.SetAsFirstSibling();
        scale.SceneObject.AddComponent<CanvasGroup>().Alpha = 0.1f;
        scale.AnchorMax = new Vector2(RnDHelpers.REAL_MAX_STAT_VALUE / ShownPoints, 1f);
        bar._baseMeter = AddMeter(scale, "Now");
        bar._bonusMeter = AddMeter(scale, "Change");
        stats._stats.Add(bar);
        return tile;
    }

    private static Image AddMeter(UiRect scale, string name)
    {
        Image meter = UiKit.Panel(scale, UiStyle.Text, UiStyle.Slant, name: name);
        meter.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        return meter;
    }

    /// <summary>Adds the radar chart, with an icon at the end of each axis.</summary>
    public static RnDSpiderGraph AddSpider(Component parent, float radius)
    {
        float icons = radius + 26f;
        UiRect place = UiKit.Box(parent, "Character");
        var spider = place.SceneObject.AddComponent<RnDSpiderGraph>();
        spider._palette = ResearchLook.Palette;
        UiRect middle = UiKit.Box(place, "Middle").At(UiAnchor.MiddleCenter, 0f, -8f, 2f * radius, 2f * radius);
        spider._spiderGraph = middle.Spider(5, radius);
        ((UiRect)spider._spiderGraph.Transform.Parent!).Fill();
        RnDPerformanceStat[] order =
        [
            RnDPerformanceStat.Power,
            RnDPerformanceStat.Brakes,
            RnDPerformanceStat.Handling,
            RnDPerformanceStat.Lightweight,
            RnDPerformanceStat.Aero,
        ];
        for (int i = 0; i < order.Length; i++)
        {
            (float y, float x) = MathF.SinCos(MathF.PI * 0.5f + i * MathF.Tau / order.Length);
            spider._iconStats.Add(
                UiKit
                    .Shape(middle, ResearchIcons.Stats[(int)order[i]], Color.White, $"{order[i]}")
                    .At(UiAnchor.MiddleCenter, x * icons, y * icons, 30f, 30f)
            );
        }
        return spider;
    }

    /// <summary>Adds the row above the bar: the buttons for the decks, and the tuning points.</summary>
    private static void AddDecks(UiRect bench, RnDMenu panel)
    {
        HorizontalLayout row = UiKit.Row(bench, 10f);
        row.UiRect.Pivot = Vector2.Zero;
        row.UiRect.Set(new Vector2(0f, 1f), Vector2.One, new Vector2(UiStyle.Margin, 16f), new Vector2(-2f * UiStyle.Margin, TabHeight));
        UiKit.Text(row, UiStyle.Action, "").WithText("R&D_DECK");
        panel._deckSelectedIndexText = UiKit.Text(row, UiStyle.Action, "", UiStyle.Gold);
        panel._deckSelector = row.SceneObject.AddComponent<RnDDeckSelector>();
        panel._deckSelector._buttons = [AddDeckButton(row), AddDeckButton(row), AddDeckButton(row)];

        UiRect points = UiKit.Box(bench, "Points");
        points.Pivot = new Vector2(1f, 0f);
        points.Set(Vector2.One, Vector2.One, new Vector2(-UiStyle.Margin, 16f), new Vector2(490f, TabHeight));
        var budget = panel._researchPointsPanel = points.SceneObject.AddComponent<RnDResearchPointsPanel>();
        budget._palette = ResearchLook.Palette;
        UiKit.Panel(points, UiStyle.Ink.WithAlpha(0.55f), UiStyle.Slant, name: "Ground").Fill();
        UiKit.Text(points, UiStyle.Plain, "").Fill(28f, 0f, 236f).WithText("R&D_POINTS");
        budget._currentPoints = UiKit
            .Text(points, UiStyle.Heading, "", UiStyle.Sky, UiAnchor.MiddleRight)
            .At(UiAnchor.MiddleRight, -142f, 1f, 110f, 50f);
        UiKit.Text(points, UiStyle.Action, "/", alignment: UiAnchor.MiddleCenter).At(UiAnchor.MiddleRight, -118f, 0f, 24f, 50f);
        budget._maxPoints = UiKit.Text(points, UiStyle.Action, "").At(UiAnchor.MiddleRight, -48f, 0f, 70f, 50f);
        budget._gaugeRect = UiKit.Shape(points, null, UiStyle.Line, "Bar").At(UiAnchor.MiddleRight, -18f, 0f, 22f, TabHeight - 20f).UiRect;
        budget._gauge = UiKit.Shape(budget._gaugeRect, null, UiStyle.Sky, "Used").Fill();
        budget._gaugeFill = budget._gauge.UiRect;
    }

    private static RnDDeckSelectorButton AddDeckButton(HorizontalLayout row)
    {
        RnDDeckSelectorButton deck = AddDeckButton<RnDDeckSelectorButton>(row, 150f, TabHeight);
        deck._selectionIndicator = deck._bottomHalf!.SceneObject;
        return deck;
    }

    public static T AddDeckButton<T>(Component row, float width, float height)
        where T : IRnDDeckSelectorButton, new()
    {
        Image face = UiKit.Panel(row, UiStyle.Raised, UiStyle.Slant, name: "Deck").Sized(width, height);
        T deck = face.SceneObject.AddComponent<T>();
        UiKit.Control<ButtonClassic>(face).OnClick(deck.OnClick).Navigation = _free;
        deck._bottomHalf = UiKit.Panel(face, UiStyle.Accent, UiStyle.Slant, name: "Chosen").Fill();
        deck._bottomHalfColorSelected = UiStyle.Accent;
        deck._bottomHalfColorUnselected = UiStyle.Raised;
        UiRect open = UiKit.Box(face, "Open").Fill();
        UiRect locked = UiKit.Box(face, "Locked").Fill();
        deck._unlockedState = open.SceneObject;
        deck._lockedState = locked.SceneObject;
        // Hide both at first. The page only knows one frame after opening whether the deck is locked.
        foreach (UiRect state in new[] { open, locked })
            state.SceneObject.SetActive(false);
        deck._deckIndexLabel = UiKit
            .Text(open, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, -width * 0.2f, 0f, 40f, 50f);
        deck._deckCategoryIcon = UiKit.Shape(open, null, Color.White, "Character").At(UiAnchor.MiddleCenter, width * 0.2f, 0f, 42f, 42f);
        deck._indexFontColorSelected = UiStyle.Text;
        deck._typeIconColorSelected = UiStyle.Text;
        deck._indexFontColorUnselected = UiStyle.Muted;
        deck._typeIconColorUnselected = UiStyle.Muted;
        UiKit.Shape(locked, UiShapes.Lock, UiStyle.Muted, "Lock").At(UiAnchor.MiddleLeft, 14f, 0f, 28f, 28f);
        deck._unlockLevel = UiKit
            .Fit(UiKit.Text(locked, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter))
            .Fill(44f, 0f, 12f)
            .WithText("R&D_DECK_LEVEL")
            .Localized();
        return deck;
    }

    private static RnDInventoryDeck AddDeck(UiRect bench)
    {
        HorizontalLayout row = UiKit
            .Row(bench, 16f, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopLeft, UiStyle.Margin, -Edge, UiStyle.Width - 2f * UiStyle.Margin, PartCards.Height);
        row.Name = "Deck";
        var deck = row.SceneObject.AddComponent<RnDInventoryDeck>();
        deck._palette = ResearchLook.Palette;
        deck._baseSocket = PartCards.Socket(row);
        deck._socketRow = bench;
        deck._socketRowOffset = Rise;
        return deck;
    }

    private static HorizontalLayout AddTileRow(UiRect place, float up) =>
        UiKit.Row(place, TileGap).At(UiAnchor.BottomLeft, UiStyle.Margin, up, UiStyle.Width - 2f * UiStyle.Margin, TileHeight);

    /// <summary>Adds a tile for each stat, and a button for all parts.</summary>
    private static SceneObject AddCategoryTiles(UiRect box, RnDMenu panel)
    {
        UiRect place = UiKit.Box(box, "Ways").Fill();
        HorizontalLayout row = AddTileRow(place, TilesUp);
        (RnDPerformanceStat Stat, Action Open, PartCategory? News)[] ways =
        [
            (RnDPerformanceStat.Power, panel.OpenPowerInventory, PartCategory.PowerTrain),
            (RnDPerformanceStat.Aero, panel.OpenAeroInventory, PartCategory.Aero),
            (RnDPerformanceStat.Lightweight, panel.OpenLightweightInventory, PartCategory.Chassis),
            (RnDPerformanceStat.Handling, panel.OpenHandlingInventory, null),
            (RnDPerformanceStat.Brakes, panel.OpenBraking, PartCategory.BrakesAndStart),
        ];
        foreach ((RnDPerformanceStat stat, Action open, PartCategory? news) in ways)
        {
            ButtonClassic way = AddTile(row, panel._stats, stat, open);
            if (news is not { } category)
                continue;
            var badge = way.SceneObject.AddComponent<RnDNotification>();
            badge._category = category;
            badge._newStuffCounterText = way.Badge();
            badge._newStuffSceneObject = badge._newStuffCounterText.Transform.Parent!.SceneObject;
            panel._notifications.Add(badge);
        }
        ButtonClassic all = UiKit
            .Button(row, "", isMain: true)
            .Sized(400f, TileHeight)
            .OnClick(panel.OpenNoFilterInventory)
            .WithText("R&D_PARTS");
        all.Navigation = _free;
        panel._defaultSelectable = all.SceneObject;
        return place.SceneObject;
    }

    private static RndInventoryPanel AddList(UiRect box, RnDMenu panel, PerformancePartUIManager manager)
    {
        UiRect place = UiKit.Box(box, "All parts").Fill();
        var list = place.SceneObject.AddComponent<RndInventoryPanel>();
        list._stats = panel._stats;
        list._deck = panel._deck;
        list._researchPointsPanel = panel._researchPointsPanel;
        HorizontalLayout row = AddTileRow(place, TilesUp + Rise);
        var order = row.SceneObject.AddComponent<RnDInventoryTabs>();
        order._palette = ResearchLook.Palette;
        order._inventoryPanel = list;
        order._backgroundColorNormal = UiStyle.Raised;
        order._foregroundColorNormal = UiStyle.Text;
        order._backgroundColorSelected = UiStyle.Accent;
        order._foregroundColorSelected = UiStyle.Text;
        (RnDPerformanceStat Stat, Action Show)[] kinds =
        [
            (RnDPerformanceStat.Power, order.ShowPower),
            (RnDPerformanceStat.Aero, order.ShowAero),
            (RnDPerformanceStat.Lightweight, order.ShowLightweight),
            (RnDPerformanceStat.Handling, order.ShowHandling),
            (RnDPerformanceStat.Brakes, order.ShowBraking),
        ];
        ButtonClassic[] tabs =
        [
            .. kinds.Select(kind => AddTile(row, panel._stats, kind.Stat, kind.Show)),
            UiKit.Button(row, "").Sized(TileWidth, TileHeight, flexible: 1f).OnClick(order.ShowCost).WithText("R&D_BY_COST"),
        ];
        tabs[^1].Navigation = _free;
        order._tabs = tabs.Select(static tab => new RnDInventoryTabs.Tab
            {
                _background = (Image)tab.TargetGraphic!,
                _text = tab.GetLabel(),
            })
            .ToArray();

        ScrollView view = list._scrollRect = manager._inventoryScrollRect = UiKit.RowList(place, out HorizontalLayout content, 14f);
        view.UiRect.Pivot = new Vector2(0.5f, 0f);
        view.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, ListUp), new Vector2(-2f * UiStyle.Margin, ListHeight));
        content.Padding = new Padding(12, 12, 20, 10);
        list._inventoryContentAnchor = content.UiRect;
        // Cards cover their slots and scroll with them.
        manager._inventoryPartsAnchor = UiKit.Box(content, "Cards").OutsideLayout().Fill();
        list._socketTemplate = PartCards.Socket(place).AsTemplate();
        // Explains how to equip a part. The text is between the decks' buttons and the tuning points.
        Image way = UiKit
            .Panel(place, UiStyle.Ink.WithAlpha(0.9f), UiStyle.Slant, name: "Way")
            .At(UiAnchor.BottomLeft, 790f, BenchHeight + Rise + 16f, 500f, TabHeight);
        list._hintText = UiKit
            .Fit(UiKit.Text(way, UiStyle.Plain, "", alignment: UiAnchor.MiddleCenter))
            .Fill(24f, 0f, 24f)
            .WithText("R&D_WAY_DRAG")
            .Localized();
        list._dragHint = PartWindows.Text("R&D_WAY_DRAG");
        list._pressHint = PartWindows.Text("R&D_WAY_PRESS");
        place.SceneObject.SetActive(false);
        return list;
    }

    private static RnDUnequipZoneUI AddUnequipZone(UiRect box)
    {
        const float height = 92f;
        Image ground = UiKit.Shape(box, null, UiStyle.Raised, "Way out");
        ground.UiRect.Pivot = new Vector2(0.5f, 1f);
        ground.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), Vector2.Zero, new Vector2(0f, height));
        var zone = ground.SceneObject.AddComponent<RnDUnequipZoneUI>();
        Button button = UiKit.Control<Button>(ground).OnClick(zone.OnPressed);
        button.Navigation = _free;
        button.Interactable = false;
        zone._selectable = button;
        zone._palette = ResearchLook.Palette;
        zone._background = ground;
        zone._backgroundColorNormal = UiStyle.Raised;
        zone._backgroundColorHovering = UiStyle.Accent;
        UiKit.Text(ground, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter).Fill().WithText("R&D_TAKE_OUT");
        return zone;
    }

    private static void AddLargeCard(UiRect box, RnDBigCardPanel large)
    {
        const float scale = 2.4f;
        Image shade = UiKit.Shape(box, null, UiStyle.Ink.WithAlpha(0.88f), "Large card").Fill();
        large._root = shade.SceneObject;
        large._cardScale = scale;
        shade.Pressed(large.OnClick);
        large._anchor = UiKit.Box(shade, "Card").At(UiAnchor.MiddleCenter, -300f, 20f, 0f, 0f);
        VerticalLayout side = UiKit.Column(shade, 14f).At(UiAnchor.MiddleCenter, 220f, -134f, 540f, 300f);
        HorizontalLayout gains = UiKit.Row(side, 16f).Sized(height: 50f);
        Label[] lines = [PartCards.AddGain(gains, 90f), PartCards.AddGain(gains, 90f)];
        large._diffStatValues = lines;
        large._diffPIValue = UiKit.Text(gains, UiStyle.Heading, "", UiStyle.Gold).Sized(140f, 50f);
        ButtonClassic better = side.Button("R&D_BETTER", large.OnClickUpgrade);
        ButtonClassic away = side.Button("R&D_GIVE_AWAY", large.OnClickRecycle);
        foreach (ButtonClassic button in new[] { better, away })
            button.Navigation = new Navigation { Mode = NavigationMode.Vertical };
        large._upgradeButton = (Image)better.TargetGraphic!;
        large._recycleButton = (Image)away.TargetGraphic!;
        large._backgroundEnabledButton = UiStyle.Accent;
        large._backgroundSecondButton = UiStyle.Raised;
        large._backgroundDisabledButton = UiStyle.Line.WithAlpha(0.5f);
        shade.SceneObject.SetActive(false);
    }
}
