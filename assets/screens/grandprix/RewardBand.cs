using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Shop;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.Leaderboards;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>A bar with the points of a grand prix, and a card for each reward tier. It is large on its own page and small elsewhere.</summary>
internal sealed class RewardBand : IScreenTexts
{
    public const float Height = CardTop + SmallCard;

    private const float BandTop = 42f;
    private const float BandHeight = 16f;
    private const float CardTop = 66f;
    private const float SmallCard = 66f;

    // Sizes on the page with the large cards, of which three fit side by side.
    private const float Top = MenuHeader.Height + 26f;
    private const float LargeWidth = 500f;
    private const float LargeHeight = 500f;
    private const float FlagRoom = 92f;
    private const float PictureHeight = 246f;

    /// <summary>Height of the line from a card up to the bar.</summary>
    private const float MarkHeight = 72f;

    private const int LargeSpacing = 26;
    private const int Edge = 56;

    private static readonly Color[] _rarities =
    [
        ResearchLook.Palette.RegularRarity,
        ResearchLook.Palette.RareRarity,
        ResearchLook.Palette.EpicRarity,
        ResearchLook.Palette.LegendaryRarity,
    ];

    /// <summary>The icon for parts, in the colour of the text beside it. Its own colour is invisible on this background.</summary>
    private static readonly string _partSign = TextIcon.PARTS.Replace(">", " tint=1>", StringComparison.Ordinal);

    public static GameText[] Texts =>
        [
            new("GP_BAND_SKIP", "Skip", "Passer", "Weiter", "Saltar", "Salta"),
            new("GP_BAND_FROM", "%%points%% points", "%%points%% points", "%%points%% Punkte", "%%points%% puntos", "%%points%% punti"),
        ];

    /// <param name="isPressed">Whether each tier can be selected for details.</param>
    public static GPEventRewardFrieze Add(Component parent, float width, bool isPressed = false)
    {
        UiRect place = UiKit.Box(parent, "Points");
        UiKit.Text(place, UiStyle.Small, "", UiStyle.Muted).At(UiAnchor.TopLeft, 0f, 0f, 600f, 36f).WithText("GP_EVENT_POINTS");
        var frieze = place.SceneObject.AddComponent<GPEventRewardFrieze>();
        UiRect band = AddBand(frieze, place, BandTop, BandHeight);
        frieze._containerLayout = UiKit.Row(place, 0f, UiAnchor.TopLeft).At(UiAnchor.TopLeft, 0f, -CardTop, width, SmallCard);
        frieze._spacing = 10;
        frieze._LevelRewardTemplate = SmallTier(place, isPressed);
        var points = UiKit.Box(place, "Sum").Fill().SceneObject.AddComponent<GPEventFriezeCursorStatic>();
        points._currentValueText = UiKit
            .Text(points, new TypeStyle(UiStyle.Digits, 38f), "", alignment: UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, 0f, 4f, 260f, 38f)
            .WithText("GP_POINTS")
            .Localized();
        frieze._cursorArray =
        [
            new()
            {
                _progressBar = AddBar(band),
                _cursorColor = UiStyle.Line,
                _triggerRewards = true,
            },
            new() { _cursorColor = UiStyle.Gold },
            new()
            {
                _progressBar = AddBar(band),
                _cursor = points,
                _cursorColor = UiStyle.Gold,
                _triggerRewards = true,
            },
        ];
        return frieze;
    }

    public static GPEventFriezeRewardSubPanel AddPage(UiRect box, ContentOutput content)
    {
        UiRect place = UiKit.Box(box, "Rewards of points").Fill();
        var panel = place.SceneObject.AddComponent<GPEventFriezeRewardSubPanel>();
        panel._trackPreview = SeriesPage.AddCircuit(place, 0.5f);
        Image mark = UiKit.Shape(place, null, UiStyle.Accent, "Mark").At(UiAnchor.TopLeft, UiStyle.Margin + 14f, -Top - 6f, 10f, 60f);
        mark.Slant = UiStyle.Slant;
        panel._title = UiKit.Fit(UiKit.Text(place, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, UiStyle.Margin + 42f, -Top, 1100f, 72f);
        UiKit
            .Text(place, UiStyle.Action, "", alignment: UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -UiStyle.Margin, -Top, 700f, 72f)
            .WithShadow()
            .WithText("GP_EVENT_POINTS");

        // A fixed height keeps the bar directly above the cards in any window.
        const float above = Top + 100f;
        const float below = 150f;
        UiRect strip = UiKit.Box(place, "Strip");
        strip.Set(
            new Vector2(0f, 0.5f),
            new Vector2(1f, 0.5f),
            new Vector2(0f, (below - above) * 0.5f),
            new Vector2(0f, UiStyle.Height - above - below)
        );
        var frieze = panel._frieze = strip.SceneObject.AddComponent<GPEventRewardFrieze>();
        ScrollView view = UiKit.RowList(strip, out HorizontalLayout row, LargeSpacing).Fill();
        view.Movement = ScrollMovement.Clamped;
        row.ChildAlignment = UiAnchor.BottomLeft;
        frieze._containerLayout = row;
        frieze._isFixeSize = false;
        frieze._spacing = LargeSpacing;
        frieze._padding = Edge;
        UiRect band = AddBand(frieze, row, FlagRoom, 20f);
        band.OutsideLayout();
        frieze._LevelRewardTemplate = LargeTier(row, content);
        frieze._cursorArray =
        [
            new()
            {
                _progressBar = AddBar(band),
                _cursorColor = UiStyle.Line,
                _triggerRewards = true,
            },
            new()
            {
                _progressBar = AddBar(band),
                _cursor = AddFlag(band),
                _cursorColor = UiStyle.Gold,
                _triggerRewards = true,
            },
        ];

        panel._skipIncrementButton = UiKit
            .Button(place, "")
            .At(UiAnchor.BottomRight, -UiStyle.Margin, 62f, UiStyle.ButtonWidth, UiStyle.ButtonHeight)
            .OnClick(panel.OnSkipIncrement)
            .WithText("GP_BAND_SKIP");
        panel._continueButton = UiKit
            .Button(place, "", isMain: true)
            .At(UiAnchor.BottomRight, -UiStyle.Margin, 62f, UiStyle.ButtonWidth, UiStyle.ButtonHeight)
            .OnClick(panel.OnBackButtonClicked)
            .WithText("GP_CONTINUE");
        panel._defaultSelectable = panel._continueButton.SceneObject;
        panel._soundIncrementPoint = MenuSounds.AddSource(UiKit.Box(place, "Counting"), SoundMixers.Menus, MenuSounds.Rattle);
        panel._soundIncrementPoint._loops = true;
        place.SceneObject.SetActive(false);
        return panel;
    }

    private static UiRect AddBand(GPEventRewardFrieze frieze, Component parent, float top, float height)
    {
        UiRect band = frieze._friezeTransform = UiKit.Box(parent, "Band");
        band.Pivot = new Vector2(0.5f, 1f);
        band.Set(new Vector2(0f, 1f), Vector2.One, new Vector2(0f, -top), new Vector2(0f, height));
        UiKit.Shape(band, null, UiStyle.Panel, "Ground").Fill();
        return band;
    }

    private static FriezeProgressBar AddBar(UiRect band)
    {
        Image fill = UiKit.Shape(band, null, Color.White, "Fill").Fill();
        var bar = fill.SceneObject.AddComponent<FriezeProgressBar>();
        bar._progressBarImage = fill;
        bar.SetProgression(0f);
        return bar;
    }

    /// <summary>Adds the marker that moves along the bar and shows the player's points.</summary>
    private static GPEventFriezeCursor AddFlag(UiRect band)
    {
        UiRect place = UiKit.Box(band, "Player");
        place.Set(new Vector2(0f, 0.5f), new Vector2(0f, 0.5f), Vector2.Zero, new Vector2(10f, 52f));
        var cursor = place.SceneObject.AddComponent<GPEventFriezeCursor>();
        Image flag = UiKit
            .Panel(place, UiStyle.Gold, UiStyle.Slant, throwsShadow: true, name: "Flag")
            .At(UiAnchor.BottomLeft, -4f, 44f, 176f, 50f);
        cursor._cursorPinImage = UiKit.Shape(place, null, UiStyle.Gold, "Pin").Fill();
        cursor._cursorBackGround = flag;
        cursor._currentValueText = UiKit
            .Fit(UiKit.Text(flag, UiStyle.Number, "", UiStyle.Ink, UiAnchor.MiddleCenter))
            .Fill(18f, 0f, 18f)
            .WithText("GP_POINTS")
            .Localized();
        return cursor;
    }

    private static GPEventLevelReward LargeTier(Component row, ContentOutput content)
    {
        Image card = UiKit.Panel(row, UiStyle.Panel, throwsShadow: true, name: "Tier").Sized(LargeWidth, LargeHeight);
        card.UiRect.SetSize(new Vector2(LargeWidth, LargeHeight));
        var tier = card.SceneObject.AddComponent<GPEventLevelReward>();
        tier._rewardIconBackground = UiKit.Shape(card, null, UiStyle.Line, "Mark").At(UiAnchor.TopCenter, 0f, MarkHeight, 6f, MarkHeight);
        UiKit.Shape(card, null, UiStyle.Raised, "Ground").At(UiAnchor.TopLeft, 0f, 0f, LargeWidth, PictureHeight);
        TierPieces.Cup(card, content).At(UiAnchor.TopLeft, 30f, -28f, 190f, 190f);
        tier._thresholdValueTxt = UiKit
            .Fit(UiKit.Text(card, UiStyle.WindowTitle, "", UiStyle.Gold))
            .At(UiAnchor.TopLeft, 220f, -146f, 260f, 80f)
            .WithShadow()
            .WithText("GP_BAND_FROM")
            .Localized();
        Image taken = UiKit.Shape(card, UiShapes.Check, UiStyle.Good, "Taken").At(UiAnchor.TopRight, -24f, -24f, 60f, 60f);
        tier._rewardCollected = taken.SceneObject;
        tier._rewardCollected.SetActive(false);
        UiKit.Shape(card, null, UiStyle.Line, "Line").At(UiAnchor.TopLeft, 0f, -PictureHeight, LargeWidth, 6f);
        VerticalLayout lines = UiKit.Column(card, 14f, UiAnchor.MiddleCenter).Fill(30f, 20f, 30f, 258f);
        lines.SceneObject.Name = "Content";
        var gains = tier._descriptionContainer = lines.SceneObject.AddComponent<GPEventLevelRewardDescriptionContainer>();
        AddParts(gains, UiKit.Row(lines, 16f, UiAnchor.MiddleCenter).Sized(height: 72f), 98f, 64f, 32f);
        HorizontalLayout money = UiKit.Row(lines, 14f, UiAnchor.MiddleCenter).Sized(height: 90f);
        gains._bottomContainer = money.SceneObject;
        var amounts = new TypeStyle(UiStyle.Strong, 36f);
        gains._creditsText = Amount(money, "Tickets", amounts);
        gains._ressourcePointText = Amount(money, "Points", amounts);
        gains._liveryContainer = Thing(GPEventRewardItemType.Livery);
        gains._helmetContainer = Thing(GPEventRewardItemType.Helmet);
        AddLock(tier, card);
        return WithRewardSound(tier).AsTemplate();

        GPEventRewardItem Thing(GPEventRewardItemType type)
        {
            Image picture = UiKit.Shape(money, null, Color.White, $"{type}").Sized(120f, 84f);
            picture.KeepsAspectRatio = true;
            var item = picture.SceneObject.AddComponent<GPEventRewardItem>();
            item._itemType = type;
            item._rewardItemImage = picture;
            return item;
        }
    }

    /// <summary>Adds the shade over rewards that require the season pass, with a button for the pass.</summary>
    private static void AddLock(GPEventLevelReward tier, Image card)
    {
        Image shade = UiKit.Shape(card, null, UiStyle.Ink.WithAlpha(0.6f), "Locked").Fill(top: PictureHeight);
        tier._lockLayer = shade.SceneObject;
        tier._lockLayer.SetActive(false);
        tier._rewardTypeIcon = UiKit.Shape(shade, null, Color.White, "Pass").At(UiAnchor.TopRight, -20f, 234f, 110f, 84f);
        tier._rewardTypeIcon.KeepsAspectRatio = true;
        tier._seasonPassButton = UiKit
            .Button(shade, "", isMain: true)
            .At(UiAnchor.TopLeft, 216f, 84f, 268f, 66f)
            .WithText("GP_RETRY_SEE_PASS");
    }

    private static GPEventLevelReward SmallTier(UiRect place, bool isPressed)
    {
        UiRect card = UiKit.Box(place, "Tier").Sized(200f, SmallCard);
        var tier = card.SceneObject.AddComponent<GPEventLevelReward>();
        if (isPressed)
            UiKit.Cell<ButtonClassic>(card).OnClick(tier.OnClickReward);
        else
            UiKit.Panel(card, UiStyle.Panel, name: "Ground").Fill();
        tier._rewardIconBackground = UiKit.Shape(card, null, UiStyle.Line, "Mark").At(UiAnchor.TopCenter, 0f, 8f, 4f, 12f);
        Image taken = UiKit.Shape(card, UiShapes.Check, UiStyle.Good, "Taken").At(UiAnchor.TopRight, -6f, -3f, 30f, 30f);
        tier._rewardCollected = taken.SceneObject;
        tier._rewardCollected.SetActive(false);
        tier._thresholdValueTxt = UiKit
            .Text(card, UiStyle.Small, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, -3f, 150f, 28f)
            .WithText("GP_POINTS")
            .Localized();
        HorizontalLayout row = UiKit.Row(card, 2f, UiAnchor.MiddleCenter).Fill(0f, 3f, 0f, 32f);
        var gains = tier._descriptionContainer = row.SceneObject.AddComponent<GPEventLevelRewardDescriptionContainer>();
        var style = new TypeStyle(UiStyle.Strong, 18f);
        gains._creditsText = Amount(row, "Tickets", style);
        gains._ressourcePointText = Amount(row, "Points", style);
        AddParts(gains, row, 44f, 24f, 17f);
        return WithRewardSound(tier).AsTemplate();
    }

    /// <summary>Adds the sound that is played when the points reach the tier.</summary>
    private static GPEventLevelReward WithRewardSound(GPEventLevelReward tier)
    {
        tier._onRewardCollect.Bind(
            MenuSounds.AddSource(tier, SoundMixers.Menus, MenuSounds.Of(UISoundManager.UISoundAction.ActionValid)).Play
        );
        return tier;
    }

    private static void AddParts(GPEventLevelRewardDescriptionContainer gains, Component row, float width, float height, float textSize)
    {
        foreach (Color color in _rarities)
        {
            Image part = UiKit.Panel(row, color, UiStyle.Slant, name: "Parts").Sized(width, height);
            gains._partContainers.Add(part.SceneObject);
            var style = new TypeStyle(UiStyle.Strong, textSize);
            UiKit.Text(part, style, _partSign, UiStyle.Ink, UiAnchor.MiddleCenter).Fill(right: width * 0.45f);
            gains._partTexts.Add(UiKit.Text(part, style, "", UiStyle.Ink, UiAnchor.MiddleCenter).Fill(width * 0.4f));
        }
    }

    private static Label Amount(Component row, string name, TypeStyle style)
    {
        Label amount = UiKit.Text(row, style, "");
        amount.Name = name;
        if (name == "Tickets")
            amount.Color = UiStyle.Gold;
        return amount;
    }
}
