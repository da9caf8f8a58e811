/*
 * Builds the windows for starting, hurrying and opening blueprints and for upgrading and recycling
 * parts, and connects their buttons to the components that run them. Window makes the common shell
 * with a hidden room, a DialogFrame fills that room, and the cards come from PartCards. The
 * upgrade and recycling windows share AddQuestion and AddAnswers, which set up a panel for before
 * and one for after the action. The two blueprint windows with a question share AddPack, which
 * shows what a blueprint contains.
 */
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Tutorial;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Research;

/// <summary>The windows for blueprints and parts.</summary>
internal static class PartWindows
{
    /// <summary>
    /// The widest row is in the upgrade window: two cards of 300, a column of 230 and two gaps of
    /// 30 make 890 units, which leaves room for the frame.
    /// </summary>
    private const float WideWidth = 1240f;

    /// <summary>Adds the windows for upgrading a part and for recycling its copies.</summary>
    public static void Add(MenuParts menu)
    {
        // The upgrade window needs the whole menu, because one of its rows is marked for the
        // tutorial. Recycling needs only the parent for its window.
        AddUpgrade(menu);
        AddRecycling(menu.Popups);
    }

    /// <summary>Adds the window that shows the parts from a blueprint one after the other.</summary>
    public static BlueprintResearchedMenu AddFound(UiRect popups)
    {
        // Here the window is itself the popup widget, so it gets the modal panel and the default
        // selection directly and needs no separate root.
        var window = Window<BlueprintResearchedMenu>(popups, "New parts", out UiRect room);
        var dialog = new DialogFrame(room, 640f);
        dialog.Title.WithText("R&D_FOUND");
        window._partOverview = PartCards.Overview(Middle(dialog.Content, PartCards.LargeHeight));
        // The dialog has a single answer, so this is also where the selection starts for keys and
        // gamepads.
        window._defaultSelectable = dialog.AddAnswer(window.OnButtonClicked, isMain: true).WithText("GP_CONTINUE").SceneObject;
        return window;
    }

    /// <summary>
    /// Adds the window that asks before research on a blueprint starts. The popup widget and the
    /// window's logic are two components on the same object, linked through _root.
    /// </summary>
    public static RnDResearchPopup AddStart(UiRect popups)
    {
        var root = Window<PopupWidget>(popups, "Blueprint", out UiRect room);
        var window = root.SceneObject.AddComponent<RnDResearchPopup>();
        window._root = root;
        window._palette = ResearchLook.Palette;
        var dialog = new DialogFrame(room);
        window._title = dialog.Title.WithText("R&D_BLUEPRINT").Localized();
        window._description = dialog.Body.WithText("R&D_PACK").Localized();
        // The body starts with the text for a pack without a guaranteed part. Both IDs are handed
        // over so that the component can change the text for the blueprint it shows.
        window._withoutGuaranteedPartKey = Text("R&D_PACK");
        window._withGuaranteedPartKey = Text("R&D_PACK_SURE");
        window._pack = AddPack(dialog.Content);
        dialog.AddAnswer(window.OnBackButtonClicked).WithText("COMMON_CANCEL");
        ButtonClassic start = dialog
            .AddAnswer(window.OnStartResearchClicked, isMain: true)
            .Sized(420f, UiStyle.ButtonHeight)
            .WithText("R&D_START");
        // The button's localized text is kept because it is filled in again at run time, with the
        // time that the research takes.
        window._researchButtonTimeLocalizedText = start.Localized();
        // Starting is the main answer here and gets the selection, unlike in the windows below,
        // where the main button leaves without doing anything.
        root._defaultSelectable = start.SceneObject;
        return window;
    }

    /// <summary>
    /// Adds the window for finishing research early. Cancelling is the main answer, so going ahead
    /// takes a deliberate choice of the other button.
    /// </summary>
    public static FastTrackResearchUI AddFastTrack(UiRect popups)
    {
        var root = Window<PopupWidget>(popups, "Hurry", out UiRect room);
        var window = root.SceneObject.AddComponent<FastTrackResearchUI>();
        window._root = root;
        window._palette = ResearchLook.Palette;
        var dialog = new DialogFrame(room);
        dialog.Title.WithText("R&D_HURRY_TITLE");
        window._contentText = dialog.Body.WithText("R&D_HURRY").Localized();
        // This line is kept as a scene object and not as a text, since its wording is fixed and it
        // only needs to be shown or hidden.
        window._otherResearchText = UiKit
            .Fit(UiKit.Text(dialog.Content, UiStyle.Action, "", UiStyle.Gold))
            .Sized(height: 44f)
            .WithText("R&D_HURRY_FIRST")
            .SceneObject;
        window._pack = AddPack(dialog.Content);
        dialog.AddAnswer(window.OnBackButtonClicked, isMain: true).WithText("COMMON_CANCEL");
        window._fastTrackText = dialog
            .AddAnswer(window.OnFastTrack)
            .Sized(380f, UiStyle.ButtonHeight)
            .WithText("R&D_HURRY_BUTTON")
            .Localized();
        return window;
    }

    /// <summary>
    /// Builds the upgrade window. The row for before holds the current card, a column with the
    /// gains and a preview of the next level, in this order from left to right; the row for after
    /// holds the animated card.
    /// </summary>
    private static void AddUpgrade(MenuParts menu)
    {
        var root = Window<PopupWidget>(menu.Popups, "Better part", out UiRect room);
        var window = root.SceneObject.AddComponent<RnDUpgradeMenu>();
        DialogFrame dialog = AddQuestion(
            window,
            root,
            room,
            "R&D_UPGRADE_ABOUT",
            "R&D_UPGRADE_REWARD",
            out HorizontalLayout before,
            out HorizontalLayout after
        );
        // Marks the whole row, so the tutorial's highlight covers both cards and the gains between
        // them.
        TutorialAnchors.Mark(menu.Menu, before, TutorialHighlightAnchorType.RnDStats);
        window._currentState = PartCards.Overview(before);
        VerticalLayout change = UiKit.Column(before, 14f, UiAnchor.MiddleCenter).Sized(230f, PartCards.LargeHeight);
        UiKit.Shape(change, UiShapes.Next, UiStyle.Good, "Becomes").Sized(height: 90f).KeepsAspectRatio = true;
        // There are two labels because a large card has two stat lines; the index of a gain
        // matches the index of its line.
        window._diffStatValues = [PartCards.AddGain(change), PartCards.AddGain(change)];
        window._diffPIValue = UiKit
            .Text(change, new TypeStyle(UiStyle.Digits, 52f), "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .Sized(height: 64f);
        // The preview hides the progress, since the count of copies belongs to the current card on
        // the left.
        window._upgradePreviewState = PartCards.Overview(before, showsProgress: false);
        window._postUpgradeState = PartCards.NewLevel(after);
        AddAnswers(window, dialog, window.OnCloseClicked, window.OnUpgradeClicked, "R&D_UPGRADE");
    }

    /// <summary>
    /// Builds the recycling window on the same frame as the upgrade, but with one card before and
    /// one after, and the worth of a copy beside the first.
    /// </summary>
    private static void AddRecycling(UiRect popups)
    {
        var root = Window<PopupWidget>(popups, "Copies", out UiRect room);
        var window = root.SceneObject.AddComponent<RnDRecycleMenu>();
        DialogFrame dialog = AddQuestion(
            window,
            root,
            room,
            "R&D_RECYCLE_ABOUT",
            "R&D_RECYCLE_REWARD",
            out HorizontalLayout before,
            out HorizontalLayout after
        );
        // The question starts with the same text as _surplusText. The second text lets the
        // component change the question when the copies are still needed.
        window._surplusText = Text("R&D_RECYCLE_ABOUT");
        window._neededText = Text("R&D_RECYCLE_NEEDED");
        window._preRecycleOverview = PartCards.Overview(before);
        // With a flexible width of 0, the column keeps its 360 units and doesn't take up the free
        // space in the row.
        VerticalLayout worth = UiKit.Column(before, 14f, UiAnchor.MiddleCenter).Sized(360f, PartCards.LargeHeight, flexible: 0f);
        Label each = UiKit
            .Fit(UiKit.Text(worth, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter))
            .Sized(height: 44f)
            .WithText("R&D_RECYCLE_EACH");
        HorizontalLayout value = UiKit.Row(worth, 8f, UiAnchor.MiddleCenter).Sized(height: 64f);
        // The texts, values and icons are three arrays with one entry each, matched by index.
        // Another kind of conversion needs an entry in all three.
        window._conversionTexts = [each.Localized()];
        window._conversionValues =
        [
            UiKit.Text(value, new TypeStyle(UiStyle.Digits, 48f), "", UiStyle.Gold, UiAnchor.MiddleRight).Sized(150f, 64f),
        ];
        window._conversionIcons = [UiKit.Text(value, UiStyle.Heading, TextIcon.RESOURCE_POINTS).Sized(60f, 64f)];
        window._postRecycleOverview = PartCards.Overview(after);
        window._recycleText = Text("R&D_RECYCLE");
        window._recycleForFreeText = Text("R&D_RECYCLE_FREE");
        AddAnswers(window, dialog, window.OnCloseClicked, window.OnRecycleClicked, "R&D_RECYCLE");
    }

    /// <summary>Adds the dialog that asks the player before a part is upgraded or recycled.</summary>
    /// <param name="before">A row for the cards that are shown together with the question.</param>
    /// <param name="after">A row for the cards that are shown after the upgrade or the recycling.</param>
    private static DialogFrame AddQuestion<T>(
        RnDPartPopup<T> window,
        PopupWidget root,
        UiRect room,
        string about,
        string reward,
        out HorizontalLayout before,
        out HorizontalLayout after
    )
        where T : RnDPartPopup<T>
    {
        // Filling the fields of the generic base class here lets one method serve both windows; T
        // is inferred from the window that is passed in.
        window._root = root;
        var dialog = new DialogFrame(room, WideWidth);
        window._titlePopup = dialog.Title.WithText("R&D_UPGRADE_TITLE").Localized();
        VerticalLayout question = UiKit.Column(dialog.Content, UiStyle.Gap);
        window._contentPopup = UiKit.Paragraph(question, UiStyle.Plain).WithText(about).Localized();
        // The row for before goes into the question's column, so it disappears with the question.
        // The row for after is placed directly in the dialog, so it can be shown when the question
        // is hidden.
        before = Middle(question, PartCards.LargeHeight);
        after = Middle(dialog.Content, PartCards.LargeHeight);
        window._preUpdatePanel = question.SceneObject;
        window._postUpdatePanel = after.SceneObject;
        // The reward text is outside both panels, so switching between them doesn't hide it; it
        // has to be shown and hidden through its own field.
        window._rewardContent = UiKit
            .Text(dialog.Content, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .Sized(height: 40f)
            .WithText(reward)
            .Localized();
        return dialog;
    }

    /// <summary>Adds the answers. The main button only closes the dialog, so that an accidental press costs nothing.</summary>
    private static void AddAnswers<T>(RnDPartPopup<T> window, DialogFrame dialog, Action close, Action agree, string text)
        where T : RnDPartPopup<T>
    {
        dialog.AddAnswer(close, isMain: true).WithText("COMMON_BACK");
        ButtonClassic button = dialog.AddAnswer(agree).Sized(440f, UiStyle.ButtonHeight).WithText(text);
        // The component gets the text and the object of the second button, so it can change its
        // wording, for example to a free recycling, and hide it. The button for going back isn't
        // stored.
        window._buttonText = button.Localized();
        window._button = button.SceneObject;
    }

    /// <summary>Adds the icon of a blueprint, the number of its parts, and the probability of each rarity.</summary>
    private static BlueprintPack AddPack(VerticalLayout parent)
    {
        const float height = 190f;
        UiRect box = UiKit.Box(parent, "Pack").Sized(height: height);
        var pack = box.SceneObject.AddComponent<BlueprintPack>();
        pack._palette = ResearchLook.Palette;
        // Makes one blueprint picture per rarity, without None, in the order of the enum values.
        // All of them lie at the same place, so the component must show one and hide the others.
        pack._boxGroups = Enum.GetValues<PartRarity>()
            .Where(static rarity => rarity != PartRarity.None)
            .Order()
            .Select(rarity =>
                ResearchStrip
                    .Blueprint(box, ResearchLook.Palette.GetRarityColor(rarity))
                    .At(UiAnchor.TopLeft, 6f, -8f, 150f, 126f)
                    .SceneObject
            )
            .ToArray();
        pack._leagueTierText = UiKit
            .Fit(UiKit.Text(box, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter))
            .At(UiAnchor.TopLeft, 0f, -146f, 164f, 30f)
            .WithText("R&D_LEAGUE")
            .Localized();
        pack._leagueTierLocalizedString = Text("R&D_LEAGUE");
        pack._eliteLeagueLocalizedString = Text("R&D_ELITE");
        UiRect contents = UiKit.Box(box, "Contents").Fill(left: 200f);
        pack._contents = contents.SceneObject;
        // The contents start 200 units from the left, so an offset of -74 puts the disc at 126 to
        // 180. It overlaps the right edge of the blueprint, which ends at 156. As a child of the
        // contents, it is hidden together with them.
        Image count = UiKit.Shape(contents, UiShapes.Disc, UiStyle.Gold, "Parts").At(UiAnchor.TopLeft, -74f, 2f, 54f, 54f);
        pack._badgingPartNumberValue = UiKit.Text(count, UiStyle.Action, "", UiStyle.Ink, UiAnchor.MiddleCenter).Fill();
        // The rows have 190 - 8 = 182 units. Four rows of 40 with three gaps of 6 take 178, so a
        // fifth rarity needs a taller box.
        VerticalLayout rows = UiKit.Column(contents, 6f).Fill(bottom: 8f);
        foreach (string rarity in ResearchTexts.RarityNames)
        {
            Image row = UiKit.Panel(rows, UiStyle.Ink.WithAlpha(0.55f), UiStyle.Slant, name: rarity).Sized(height: 40f);
            // Both arrays grow by one entry per round, so a label and its value share an index, in
            // the order of RarityNames. The existing array is read each time, so the fields must
            // start as arrays and not as null.
            pack._dropRateLabels = [.. pack._dropRateLabels, UiKit.Text(row, UiStyle.Small, "").Fill(24f, 0f, 140f).WithText(rarity)];
            pack._dropRateValues =
            [
                .. pack._dropRateValues,
                UiKit.Text(row, UiStyle.Action, "", alignment: UiAnchor.MiddleRight).Fill(200f, 0f, 24f),
            ];
        }
        return pack;
    }

    /// <summary>
    /// Makes a centred row with gaps of 30 for cards. The fixed height keeps the dialog from
    /// changing its size when the cards in the row are switched on or off.
    /// </summary>
    private static HorizontalLayout Middle(Component parent, float height) =>
        UiKit.Row(parent, 30f, UiAnchor.MiddleCenter).Sized(height: height);

    /// <summary>Returns the localized text with this ID, for a component that shows it later. Also records that the ID is used.</summary>
    internal static LocalizedString Text(string id)
    {
        // An ID that is used only through a field never passes through a label here, so it has to
        // be recorded by hand. Creating a LocalizedString directly would leave it out of the list.
        UiKit.UsedTextIds.Add(id);
        return new LocalizedString(id);
    }

    /// <summary>
    /// Makes the shell of a window and returns its component; the caller builds the content in the
    /// room. T must be a popup widget, so windows whose logic isn't one ask for a plain PopupWidget
    /// and add their component to the same object.
    /// </summary>
    private static T Window<T>(UiRect popups, string name, out UiRect room)
        where T : PopupWidget, new()
    {
        UiRect root = UiKit.Box(popups, name).Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        T window = root.SceneObject.AddComponent<T>();
        window._showCommonUI = true;
        room = UiKit.Box(root, "Window").Fill();
        window._modalPanel = room.SceneObject;
        // Only the room is switched off. The root with the component stays active, so the window
        // can be opened by showing its modal panel.
        window._modalPanel.SetActive(false);
        return window;
    }
}
