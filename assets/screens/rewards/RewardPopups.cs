using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens.Rewards;

/// <summary>Adds the popups for rewards to the menu.</summary>
internal sealed class RewardPopups : IMenuArea
{
    private const float Top = 120f;
    private const float ButtonsBottom = 84f;

    public static void AddTo(MenuParts menu) => AddToMenu(menu.Popups);

    /// <summary>For tests: adds the popups together with the message window, which the game adds separately.</summary>
    public static void Add(Component popups)
    {
        AddToMenu(popups);
        MessageWindow.Add(popups);
    }

    private static void AddToMenu(Component popups)
    {
        UiRect place = UiKit.Box(popups, "Rewards").Fill();
        var manager = place.SceneObject.AddComponent<KivoRewardFeedbackManager>();
        manager._specialRewardFeedback = AddSpecial(place);
        manager._packRewardFeedback = PackScreen.Add(place);
        manager._itemRewardFeedback = AddItem(place);
        AddButtons(place, manager);
        Image blocker = UiKit.Shape(place, null, UiStyle.Ink.WithAlpha(0.3f), "Blocker").Fill();
        blocker.BlocksPointers = true;
        UiKit.Spinner(blocker, UiStyle.Gold).At(UiAnchor.MiddleCenter, 0f, 0f, 90f, 90f);
        manager._inputBlocker = blocker.SceneObject;
        manager._inputBlocker.SetActive(false);
        LevelWindow.Add(popups);
    }

    /// <summary>Creates a full-screen popup with slanted stripes on a dark background.</summary>
    internal static T MakeStage<T>(Component parent, string name, out UiRect stage)
        where T : PopupWidget, new()
    {
        UiRect root = UiKit.Box(parent, name).Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        T popup = root.SceneObject.AddComponent<T>();
        stage = UiKit.Box(root, "Stage").Fill();
        popup._modalPanel = stage.SceneObject;
        popup._modalPanel.SetActive(false);
        AddBackground(stage, UiStyle.PageShade);
        return popup;
    }

    internal static void AddBackground(UiRect stage, float shade)
    {
        UiKit.Shape(stage, null, UiStyle.Ink.WithAlpha(shade), "Shade").Fill().BlocksPointers = true;
        Image wideBar = UiKit.Shape(stage, null, UiStyle.Accent.WithAlpha(0.14f), "Bar").At(UiAnchor.MiddleCenter, -130f, 0f, 760f, 1700f);
        wideBar.Slant = UiStyle.Slant;
        Image narrowBar = UiKit.Shape(stage, null, UiStyle.Gold.WithAlpha(0.12f), "Bar").At(UiAnchor.MiddleCenter, 330f, 0f, 90f, 1700f);
        narrowBar.Slant = UiStyle.Slant;
    }

    private static ItemRewardFeedback AddItem(Component parent)
    {
        var popup = MakeStage<ItemRewardFeedback>(parent, "Item", out UiRect stage);
        UiRect thing = UiKit.Box(stage, "Thing").At(UiAnchor.MiddleCenter, 0f, 60f, 900f, 460f);
        popup._iconLiveryItem = Picture(thing, "Wide").Fill();
        popup._iconItem = Picture(thing, "Square").At(UiAnchor.MiddleCenter, 0f, 0f, 420f, 420f);
        popup._loadingIcon = UiKit.Spinner(thing, UiStyle.Gold).At(UiAnchor.MiddleCenter, 0f, 0f, 90f, 90f).SceneObject;
        Label above = UiKit
            .Text(stage, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, -Top, 1200f, 60f)
            .WithText("REWARD_YOURS");
        Label name = UiKit
            .Fit(UiKit.Text(stage, UiStyle.Title, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.MiddleCenter, 0f, -240f, 1400f, 110f);
        popup._itemName = name.WithText(KivoRewardFeedbackManager.REWARD_STICKER_TITLE).GetComponent<LocalizedRichText>()!;
        popup._animation = Player(popup);
        popup._revealAnimation = new ClipBuilder("reveal", popup)
            .Fade(above, 0f, 1f, 0.2f)
            .Pop(thing, 0.45f, 0.3f)
            .At(0.25f)
            .Fade(name, 0f, 1f, 0.2f)
            .At(0.5f)
            .Call(popup.OnRevealedItem);
        popup._closeAnimation = Close(popup, thing, popup.OnClose);
        return popup;
    }

    private static SpecialRewardFeedback AddSpecial(Component parent)
    {
        var popup = MakeStage<SpecialRewardFeedback>(parent, "Special", out UiRect stage);
        UiRect thing = UiKit.Box(stage, "Thing").At(UiAnchor.MiddleCenter, 0f, 40f, 1200f, 560f);
        popup._rewardsUI =
        [
            AddKind(thing, SpecialRewardType.RnDPoints, "R&D_POINTS", UiShapes.Disc, "REWARD_POINTS_USE"),
            AddKind(thing, SpecialRewardType.Custom, "REWARD_SPECIAL", null, ""),
        ];
        popup._animation = Player(popup);
        popup._revealAnimation = new ClipBuilder("reveal", popup).Pop(thing, 0.45f, 0.3f).At(0.5f).Call(popup.OnRevealedItem);
        popup._closeAnimation = Close(popup, thing, popup.OnClose);
        return popup;
    }

    private static SpecialRewardUI AddKind(UiRect thing, SpecialRewardType type, string title, Sprite? icon, string use)
    {
        UiRect place = UiKit.Box(thing, $"{type}").Fill();
        var kind = new SpecialRewardUI
        {
            _definition = new SpecialReward
            {
                _type = type,
                _title = new(title),
                _icon = icon,
            },
            _container = place.SceneObject,
            _amountPrefix = "+",
            _title = UiKit
                .Fit(UiKit.Text(place, UiStyle.WindowTitle, "", UiStyle.Gold, UiAnchor.MiddleCenter))
                .At(UiAnchor.TopCenter, 0f, 0f, 1200f, 80f)
                .WithText(title),
            _icon = Picture(place, "Icon").At(UiAnchor.MiddleCenter, 0f, 20f, 280f, 280f),
            _amount = UiKit
                .Text(place, new TypeStyle(UiStyle.Digits, 120f), "", alignment: UiAnchor.MiddleCenter)
                .At(UiAnchor.BottomCenter, 0f, 0f, 700f, 130f),
        };
        if (use.Length == 0)
            return kind;
        // The number on the icon is the player's new total.
        kind._icon.Sprite = icon;
        kind._icon.Color = UiStyle.Gold;
        Label total = UiKit
            .Fit(UiKit.Text(kind._icon, new TypeStyle(UiStyle.Digits, 110f), "", UiStyle.Ink, UiAnchor.MiddleCenter))
            .Fill(36f, 0f, 36f);
        kind._facultativeTexts = [total];
        UiKit
            .Text(place, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, -40f, 1200f, 40f)
            .WithText(use);
        return kind;
    }

    private static void AddButtons(UiRect place, KivoRewardFeedbackManager manager)
    {
        manager._buttons = UiKit.Box(place, "Buttons");
        manager._buttons.At(UiAnchor.BottomCenter, 0f, ButtonsBottom, 1200f, UiStyle.ButtonHeight);
        HorizontalLayout row = UiKit.Row(manager._buttons, UiStyle.Gap, UiAnchor.MiddleCenter).Fill();
        manager._equipClicker = UiKit
            .Button(row, "")
            .Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight)
            .OnClick(manager.OnEquipClick)
            .WithText("REWARD_MY_PARTS");
        manager._closeClicker = UiKit
            .Button(row, "", isMain: true)
            .Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight)
            .OnClick(manager.OnCloseClick)
            .WithText(KivoRewardFeedbackManager.LABEL_NEXT);
        manager._closeLabel = manager._closeClicker.GetComponentInChildren<LocalizedRichText>(includeInactive: true)!;
        manager._closeClicker.SceneObject.SetActive(false);
        manager._equipClicker.SceneObject.SetActive(false);
    }

    private static Image Picture(Component parent, string name)
    {
        Image picture = UiKit.Shape(parent, null, Color.White, name);
        picture.KeepsAspectRatio = true;
        picture.Enabled = parent.Name != "Thing";
        return picture;
    }

    private static ClipPlayer Player(Component popup)
    {
        var clips = popup.SceneObject.AddComponent<ClipPlayer>();
        clips.PlaysAutomatically = false;
        return clips;
    }

    private static AnimationClip Close(Component popup, UiRect thing, Action then) =>
        new ClipBuilder("close", popup)
            .Change(thing, Animated.LocalScale, Vector3.One, new Vector3(0.2f, 0.2f, 1f), 0.18f, Ease.InQuad)
            .At(0.18f)
            .Call(then);
}
