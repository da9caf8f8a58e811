using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Research;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Tutorial;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.Tutorial;

/// <summary>The panels of tutorial steps, and the objects for other behaviour of tutorials, such as starting a race.</summary>
internal sealed class TutorialPanels : ContentPiece
{
    public const string Words = Folder + "Words";
    public const string Aside = Folder + "Aside";
    public const string Fitting = Folder + "Fitting";
    public const string FirstResearch = Folder + "FirstResearch";
    public const string Dialog = Folder + "Dialog";
    public const string Name = Folder + "Name";
    public const string Hands = Folder + "Hands";
    public const string End = Folder + "End";
    public const string Aids = Folder + "Aids";
    public const string BesideLeagues = Folder + "OverLeagues";

    private const string Folder = "GUI/Prefabs/Tutorial/";
    private const float FieldWidth = 560f;

    private const float FittingSeconds = 1.6f;

    /// <summary>In seconds.</summary>
    private const int FirstCountdown = 9;

    public override void Build(ContentOutput content)
    {
        content.Bundle(Words, MakeTextPanel());
        content.Bundle(Aside, MakeAside("Aside"));
        content.Bundle(Fitting, MakeFitting());
        content.Bundle(BesideLeagues, MakeBesideLeagues());
        content.Resource(FirstResearch, new SceneObject("First research").AddComponent<FirstTimeResearchRuntime>().SceneObject);
        content.Bundle(Dialog, MakeDialog());
        content.Bundle(Name, MakeName());
        content.Bundle(Hands, MakeHands());
        content.Bundle(End, MakeEnd());
        content.Bundle(Aids, MakeAids());
        for (int lesson = 1; lesson <= RaceRecords.TutorialRaceCount; lesson++)
            content.Resource(GetRacePath(lesson), MakeRace(lesson - 1));
    }

    public static string GetRacePath(int lesson) => $"{Folder}Race{lesson}";

    /// <summary>Creates the object that starts a tutorial race. The first race has a longer countdown.</summary>
    private static SceneObject MakeRace(int index)
    {
        var race = new SceneObject($"Race {index}").AddComponent<OnBoardingTutorial>();
        race._onBoardingRaceIndex = index;
        race._overrideCountdown = index == 0;
        race._overrideCountdownValue = FirstCountdown;
        return race.SceneObject;
    }

    /// <summary>Creates a panel with one text at the top of the screen and one at the bottom.</summary>
    private static SceneObject MakeTextPanel()
    {
        var panel = UiKit.Root<Tuto_ExplainTopBottomText>("Words");
        panel._pausesRace = false;
        panel._takesFocus = true;
        UiRect shown = UiKit.Box(panel, "Shown").Fill();
        panel._panel = shown.SceneObject;
        panel._group = shown.SceneObject.AddComponent<CanvasGroup>();
        (panel._headerSceneObject, panel._headerText) = Line(shown, UiAnchor.TopCenter, 0f, -210f, 1180f);
        // Here, the lower text doesn't cover the description and the buttons of menu pages.
        (panel._footerSceneObject, panel._footerText) = Line(
            shown,
            UiAnchor.BottomRight,
            -UiStyle.Margin,
            PageBar.Height + UiStyle.ButtonHeight + 40f,
            1080f
        );
        panel._frame = UiKit.Box(shown, "Frame");
        UiRect border = UiKit.Box(panel._frame, "Border").Fill(-8f, -8f, -8f, -8f);
        UiAnchor[] sides = [UiAnchor.TopCenter, UiAnchor.BottomCenter, UiAnchor.MiddleLeft, UiAnchor.MiddleRight];
        foreach (UiAnchor side in sides)
            Edge(border, side);
        border.FadesInAndOut(0.4f);
        panel._frame.SceneObject.SetActive(false);
        return panel.SceneObject;

        static void Edge(UiRect border, UiAnchor side)
        {
            const float width = 6f;
            bool isLevel = side is UiAnchor.TopCenter or UiAnchor.BottomCenter;
            float far = side is UiAnchor.TopCenter or UiAnchor.MiddleRight ? 1f : 0f;
            UiRect edge = UiKit.Shape(border, null, UiStyle.Gold, "Edge").UiRect;
            if (isLevel)
                edge.Set(new Vector2(0f, far), new Vector2(1f, far), Vector2.Zero, new Vector2(width, width));
            else
                edge.Set(new Vector2(far, 0f), new Vector2(far, 1f), Vector2.Zero, new Vector2(width, width));
        }

        static (SceneObject, LocalizedRichText) Line(Component parent, UiAnchor anchor, float x, float y, float width)
        {
            Image ground = UiKit.Panel(parent, UiStyle.Ink.WithAlpha(0.8f), UiStyle.Slant, name: "Line").At(anchor, x, y, width, 92f);
            UiKit.Shape(ground, null, UiStyle.Gold, "Mark").At(UiAnchor.MiddleLeft, 0f, 0f, 12f, 92f).Slant = UiStyle.Slant;
            Label words = UiKit.Fit(UiKit.Text(ground, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter)).Fill(44f, 0f, 32f);
            return (ground.SceneObject, AddText(words));
        }
    }

    /// <summary>Creates a text that only covers the blueprints of the research page.</summary>
    private static SceneObject MakeAside(string name)
    {
        SceneObject made = MakeTextPanel();
        made.Name = name;
        var panel = made.GetComponent<Tuto_ExplainTopBottomText>()!;
        // Doesn't select the framed slot, because the player has to pick up a card first.
        panel._takesFocus = false;
        EngineObject.DestroyNow(panel._headerSceneObject);
        Image ground = UiKit
            .Panel(panel._panel.Transform, UiStyle.Ink, UiStyle.Slant, name: "Note")
            .At(UiAnchor.TopRight, -UiStyle.Margin, -MenuHeader.Height - 24f, ResearchStrip.Width, ResearchStrip.Height);
        UiKit.Shape(ground, null, UiStyle.Gold, "Mark").At(UiAnchor.MiddleLeft, 0f, 0f, 12f, ResearchStrip.Height).Slant = UiStyle.Slant;
        panel._headerSceneObject = ground.SceneObject;
        panel._headerText = AddText(UiKit.Paragraph(ground, UiStyle.Heading, alignment: UiAnchor.MiddleLeft).Fill(52f, 8f, 36f, 8f));
        return made;
    }

    /// <summary>Creates a text beside the title of the leagues screen, where it doesn't cover the leagues.</summary>
    private static SceneObject MakeBesideLeagues()
    {
        const float height = 66f;
        SceneObject made = MakeTextPanel();
        made.Name = "Over the leagues";
        Image ground = made.GetComponent<Tuto_ExplainTopBottomText>()!._headerSceneObject.GetComponent<Image>()!;
        ground.At(UiAnchor.TopRight, -UiStyle.Margin, -MenuHeader.Height - 20f, 960f, height);
        ((UiRect)ground.Transform.GetChild(0)).SizeDelta = new Vector2(12f, height);
        return made;
    }

    /// <summary>Creates a text and an animated card. The card shows how to move a part into the car's first slot.</summary>
    private static SceneObject MakeFitting()
    {
        SceneObject panel = MakeAside("Fitting");
        Image card = UiKit
            .Panel(panel.GetComponent<Tuto_ExplainTopBottomText>()!._panel.Transform, UiStyle.Gold.WithAlpha(0.55f), name: "Card")
            .At(UiAnchor.MiddleCenter, 0f, 0f, 120f, 160f);
        var hint = card.SceneObject.AddComponent<TriggerEquipPartAnim>();
        hint._animation = card.SceneObject.AddComponent<TranslationAnimation>();
        hint._animation._movementTime = FittingSeconds;
        hint._animation._animWrapMode = TranslationAnimationWrapMode.Loop;
        hint._animation._movementCurve = AnimationCurve.Smooth((0f, 0f), (1f, 1f));
        return panel;
    }

    /// <summary>Creates a text about one object, with the rest of the screen darkened.</summary>
    private static SceneObject MakeDialog()
    {
        var panel = UiKit.Root<Tuto_HighlightDialog>("Dialog");
        UiRect shown = UiKit.Box(panel, "Shown").Fill();
        panel._panel = shown.SceneObject;
        panel._highlighter = shown.Spotlight(UiStyle.PageShade);
        panel._leftAnchor = Place("Left", UiAnchor.MiddleLeft, UiStyle.Margin, 0f);
        panel._rightAnchor = Place("Right", UiAnchor.MiddleRight, -UiStyle.Margin, 0f);
        panel._topAnchor = Place("Top", UiAnchor.TopCenter, 0f, 0f);
        panel._bottomAnchor = Place("Bottom", UiAnchor.BottomCenter, 0f, 240f);
        // The window that the text explains begins right below.
        panel._topAnchor.At(UiAnchor.TopCenter, 0f, -4f, 1000f, 112f);
        panel._centerAnchor = Place("Centre", UiAnchor.MiddleCenter, 0f, 0f);
        panel._messageText = AddText(UiKit.Paragraph(panel._centerAnchor, UiStyle.Heading, alignment: UiAnchor.MiddleCenter).Fill());
        panel._validateButton = UiKit
            .Button(shown, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 110f, UiStyle.AnswerWidth, UiStyle.ButtonHeight)
            .OnClick(panel.OnValidateButtonPressed)
            .WithText("COMMON_NEXT");
        UiRect locker = UiKit.Box(shown, "Locker").Fill();
        UiKit.Shape(locker, null, Color.Clear, "Cover").Fill().BlocksPointers = true;
        panel._locker = locker.SceneObject;
        locker.SceneObject.SetActive(false);
        return panel.SceneObject;

        UiRect Place(string name, UiAnchor anchor, float x, float y) => UiKit.Box(shown, name).At(anchor, x, y, 1000f, 220f);
    }

    private static SceneObject MakeName()
    {
        var panel = UiKit.Root<Tuto_ProfilePanel>("Name");
        UiRect shown = UiKit.Box(panel, "Shown").Fill();
        shown.SceneObject.AddComponent<CanvasGroup>();
        panel._panel = shown.SceneObject;
        var dialog = new DialogFrame(shown);
        dialog.Title.WithText("LESSON_NAME");
        dialog.Body.WithText("LESSON_NAME_WHY");
        (panel._nicknameInputField, panel._nicknameInputFieldBackground) = Field("PROFILE_NICKNAME");
        (panel._shortnameInputField, panel._shortNameInputFieldBackground) = Field("PROFILE_SHORT_NAME");
        panel._defaultSelectable = panel._nicknameInputField.SceneObject;
        panel._validInputFieldBackgroundColor = UiStyle.Ink;
        panel._invalidInputFieldBackgroundColor = UiStyle.Accent;
        panel._interactableButtonTextColor = UiStyle.Text;
        panel._nonInteractableButtonTextColor = UiStyle.Muted;
        UiRect errors = UiKit.Box(dialog.Content, "Errors").Sized(height: 40f);
        panel._fieldEmptyErrorMessage = Error(errors, "LESSON_NAME_EMPTY");
        panel._invalidFieldErrorMessage = Error(errors, "PROFILE_FORBIDDEN");
        ButtonClassic submit = dialog.AddAnswer(panel.OnSubmit, isMain: true).WithText("COMMON_NEXT");
        panel._submitButton = submit;
        panel._submitText = submit.GetLabel();
        return panel.SceneObject;

        (TextField, Image) Field(string name)
        {
            UiKit.Text(dialog.Content, UiStyle.Small, "", UiStyle.Muted).Sized(height: 30f).WithText(name);
            TextField field = UiKit.Field(dialog.Content, "").Sized(FieldWidth, UiStyle.RowHeight);
            return (field, field.GetComponent<Image>()!);
        }

        static SceneObject Error(Component errors, string text)
        {
            Label message = UiKit.Paragraph(errors, UiStyle.Small, UiStyle.AccentBright, UiAnchor.MiddleLeft).Fill().WithText(text);
            message.SceneObject.SetActive(false);
            return message.SceneObject;
        }
    }

    private static SceneObject MakeHands()
    {
        var panel = UiKit.Root<Tuto_ChooseControls>("Hands");
        UiRect shown = UiKit.Box(panel, "Shown").Fill();
        shown.SceneObject.AddComponent<CanvasGroup>();
        panel._panel = shown.SceneObject;
        var dialog = new DialogFrame(shown);
        dialog.Title.WithText("LESSON_HANDS");
        panel._buttonsScheme = Way("TOUCH_ARROWS");
        panel._steeringWheelScheme = Way("TOUCH_WHEEL");
        panel._tiltAScheme = Way("TOUCH_TILT");
        panel._tiltBScheme = Way("LESSON_HANDS_TILT");
        dialog.Answers.SceneObject.SetActive(false);
        panel._defaultSelectable = panel._buttonsScheme.SceneObject;
        return panel.SceneObject;

        ButtonClassic Way(string text) => UiKit.Button(dialog.Content, "").Sized(height: UiStyle.ButtonHeight).WithText(text);
    }

    private static SceneObject MakeEnd()
    {
        var panel = UiKit.Root<Tuto_EndCongrats>("End");
        UiRect shown = UiKit.Box(panel, "Shown").Fill();
        shown.SceneObject.AddComponent<CanvasGroup>();
        panel._panel = shown.SceneObject;
        var dialog = new DialogFrame(shown);
        dialog.Title.WithText("LESSON_END");
        dialog.Body.WithText("LESSON_END_WHY");
        panel._validateButton = dialog.AddAnswer(panel.OnValidateButtonPressed, isMain: true).WithText("COMMON_NEXT");
        return panel.SceneObject;
    }

    private static SceneObject MakeAids()
    {
        var panel = UiKit.Root<Tuto_ChangeAssists>("Aids");
        UiRect shown = UiKit.Box(panel, "Shown").Fill();
        shown.SceneObject.AddComponent<CanvasGroup>();
        panel._panel = shown.SceneObject;
        DialogFrame question = AddPage("Question", out panel._wannaChangeAssistsPanel);
        DialogFrame settings = AddPage("Settings", out panel._tutoAssistsPanel);
        question.Title.WithText("LESSON_AIDS");
        question.Body.WithText("LESSON_AIDS_WHY");
        question.AddAnswer(panel.OnNoThanksButtonPressed).WithText("LESSON_AIDS_KEEP");
        question.AddAnswer(panel.OnLetsTryButtonPressed, isMain: true).WithText("LESSON_AIDS_TRY");
        settings.Title.WithText("LESSON_AIDS_CHOOSE");
        var aids = panel._tutoAssistsPanel.AddComponent<KivoUIAssistanceMenu>();
        aids._partOf = panel;
        AidsPage.AddModes(aids, settings.Content);
        settings.AddAnswer(panel.OnValidateButtonPressed, isMain: true).WithText("COMMON_NEXT");
        return panel.SceneObject;

        DialogFrame AddPage(string name, out SceneObject page)
        {
            UiRect place = UiKit.Box(shown, name).Fill();
            page = place.SceneObject;
            page.SetActive(false);
            return new DialogFrame(place);
        }
    }

    private static LocalizedRichText AddText(Label label)
    {
        var text = label.SceneObject.AddComponent<LocalizedRichText>();
        label.SceneObject.AddComponent<TutorialKeyHints>();
        return text;
    }
}
