/*
 * Checks widgets by driving them as a player or a screen would and reading the resulting look.
 * Make builds a control that the pointer can hit. Press, Release and Click then reach it through
 * the event system, while OnSubmit calls go to the control directly. Fades, countdowns and
 * animations advance only with the game loop, so their tests step a number of frames and accept a
 * range for values in mid-course. Many tests use local functions to sum up the state of several
 * objects in one value.
 */
using Zorvik.Tests.Localization;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

/// <summary>Buttons, switches, fades and texts that screens consist of.</summary>
public sealed class WidgetTests : UiTest
{
    /// <summary>
    /// The UiTest constructor has already run at this point, so the canvas and the event system
    /// exist. xUnit creates a new instance for each test case, so this call is repeated every time.
    /// </summary>
    public WidgetTests() => StaticConstructorAttribute.Initialize();

    /// <summary>
    /// Builds a control of the given type in the centre of the canvas. The image serves both as the
    /// area that the pointer hits and as the graphic that the control tints.
    /// </summary>
    private T Make<T>(float width = 200f, float height = 100f)
        where T : Selectable, new()
    {
        UiRect rect = Child(Canvas.Transform, width, height);
        var face = rect.SceneObject.AddComponent<Image>();
        face.BlocksPointers = true;
        var control = rect.SceneObject.AddComponent<T>();
        control.TargetGraphic = face;
        return control;
    }

    [Fact]
    public void ButtonLooksPressedWhileItIsHeld()
    {
        ButtonClassic button = Make<ButtonClassic>();
        UiRect face = Child(button.Transform, 10f, 10f);
        UiRect normal = Child(button.Transform, 1f, 1f);
        UiRect pressed = Child(button.Transform, 1f, 1f);
        button.RectToMove = face;
        button.MoveDirection = Vector3.Down * 7f;
        button.MoveOffset = 4f;
        button.ToggleRectNormal = normal;
        button.ToggleRectPressed = pressed;
        StepFrames(1);
        // The position is set after the first step, so the button has to move the face relative to
        // where it stands when pressed. With a place remembered from the start, x would return to
        // 0 instead of 3.
        face.LocalPosition = new Vector3(3f, 0f, 0f);
        AssertLook(0f, false);
        Input.Mouse = CentreOf(button);
        Press();
        // The direction has a length of 7 but the face moves by 4, so only MoveOffset decides the
        // distance.
        AssertLook(-4f, true);
        Release();
        AssertLook(0f, false);

        // A forced look stays when the player releases the button.
        button.ForceRectToMovePressed(true);
        Press();
        Release();
        AssertLook(-4f, true);
        button.ForceRectToMovePressed(false);
        AssertLook(0f, false);

        // If the button's menu closes during the press, the button looks released when the menu opens again.
        button.OnSubmit(new EventData(Events));
        // No release follows this submit, so the button still looks pressed when its object is
        // switched off.
        AssertLook(-4f, true);
        button.SceneObject.SetActive(false);
        button.SceneObject.SetActive(true);
        AssertLook(0f, false);

        void AssertLook(float y, bool isPressed)
        {
            Assert.Equal(new Vector3(3f, y, 0f), face.LocalPosition);
            Assert.Equal(!isPressed, normal.SceneObject.ActiveSelf);
            Assert.Equal(isPressed, pressed.SceneObject.ActiveSelf);
        }
    }

    [Fact]
    public void ToggleSwitchesOnRelease()
    {
        // The switch changes when the button is released, not when it is pressed, and the three
        // child objects must show on, off or pressed at each stage.
        ButtonToggle toggle = Make<ButtonToggle>();
        toggle.RectOn = Child(toggle.Transform, 1f, 1f);
        toggle.RectOff = Child(toggle.Transform, 1f, 1f);
        toggle.RectPressed = Child(toggle.Transform, 1f, 1f);
        var hider = toggle.SceneObject.AddComponent<ToggleHider>();
        toggle.SetStartValue(true);
        StepFrames(1);
        Assert.Equal(("on", false), (Look(), toggle.Image!.Enabled));
        // The hider has switched the image off. It has to be visible again, and stay so, for the
        // pointer to hit the toggle.
        hider.DisableImageWhenToggled = false;
        toggle.Image.Enabled = true;
        Input.Mouse = CentreOf(toggle);
        Press();
        Assert.Equal((true, "pressed"), (toggle.IsOn, Look()));
        // The pointer leaves the toggle before the release, and the value must change
        // nevertheless.
        Input.Mouse = Vector2.Zero;
        Release();
        Assert.Equal((false, "off"), (toggle.IsOn, Look()));
        toggle.IsOn = true;
        StepFrames(1);
        Assert.Equal("on", Look());

        // Neither the pointer nor a submit may change a toggle that is not interactable.
        toggle.Interactable = false;
        Click(CentreOf(toggle));
        toggle.OnSubmit(new EventData(Events));
        Assert.Equal((true, "on"), (toggle.IsOn, Look()));

        string Look()
        {
            // The pressed object takes precedence, so the other two are not examined while it is
            // active.
            if (toggle.RectPressed.SceneObject.ActiveSelf)
                return "pressed";
            return (toggle.RectOn.SceneObject.ActiveSelf, toggle.RectOff.SceneObject.ActiveSelf) switch
            {
                (true, false) => "on",
                (false, true) => "off",
                _ => "both",
            };
        }
    }

    [Fact]
    public void FadeCanStartWhenAnotherFinishes()
    {
        var fader = Child(Canvas.Transform, 1f, 1f).SceneObject.AddComponent<UIFader>();
        var ended = new List<UIFader.FadeType>();
        fader.FadeFinished += ended.Add;
        // Starts the next fade from inside the event of the previous one. If the fader cleared its
        // state after raising the event, the fade-out would be lost and the second entry would be
        // missing.
        fader.FadeFinished += type =>
        {
            if (type == UIFader.FadeType.FadeIn)
                fader.FadeOut(0.1f);
        };
        fader.FadeIn(0.1f);
        StepFrames(30);
        Assert.Equal([UIFader.FadeType.FadeIn, UIFader.FadeType.FadeOut], ended);
        Assert.Equal(0f, fader.Alpha);
    }

    [Fact]
    public void GroupFaderFadesInAndOut()
    {
        var group = Child(Canvas.Transform, 1f, 1f).SceneObject.AddComponent<CanvasGroup>();
        var fader = new SceneObject("fader").AddComponent<CanvasGroupFader>();
        int fadeOutCount = 0;
        fader._onFadeOutFinished.AddListener(() => fadeOutCount++);
        // The null entry checks that an empty slot is skipped and the group after it is still
        // faded.
        fader._canvasGroups = [null, group];
        fader._fadeInDelay = 0.2f;
        fader._interactableAfterFadeOut = InteractableOption.Disable;
        // Forcing takes effect without a step: the group is transparent, the fader's object is
        // inactive and the finished event is not raised.
        fader.ForceFadeOut();
        Assert.Equal(0f, group.Alpha);
        Assert.False(group.Interactable);
        Assert.Equal(0, fadeOutCount);
        Assert.False(fader.SceneObject.ActiveSelf);

        // The fade-in is cancelled during its delay.
        fader.FadeIn();
        StepFrames(5);
        fader.FadeOut();
        StepFrames(60);
        // The group never became visible, yet the fade-out counts as finished and raises its event
        // once.
        Assert.Equal((0f, 1), (group.Alpha, fadeOutCount));

        fader.FadeIn();
        // At 60 steps a second, 12 frames make up the delay of 0.2 s, and the other 15 bring the
        // fade about halfway.
        StepFrames(12 + 15);
        Assert.InRange(group.Alpha, 0.4f, 0.6f);
        // Fading out continues from the current opacity of about 0.5. A jump back to 1 would leave
        // more than 0.3 after 10 frames.
        fader.FadeOut();
        StepFrames(10);
        Assert.InRange(group.Alpha, 0.05f, 0.3f);
        StepFrames(10);
        Assert.Equal(0f, group.Alpha);
        Assert.Equal(2, fadeOutCount);
        Assert.False(fader.SceneObject.ActiveSelf);

        // With no delay and no duration the fade-in completes inside the call, so no step is
        // needed before the check.
        fader._fadeInDelay = 0f;
        fader._fadeInDuration = 0f;
        fader.FadeIn();
        Assert.Equal((1f, true), (group.Alpha, fader.IsFadedIn()));
    }

    [Fact]
    public void ChildObjectsAreEnabledOneAfterAnother()
    {
        var holder = new SceneObject("holder");
        holder.SetActive(false);
        var row = holder.AddComponent<ChildObjectsEnabler>();
        for (int i = 0; i < 3; i++)
            new SceneObject($"{i}").Transform.SetParent(holder.Transform);
        // The start is requested while the holder is inactive, so it has to be remembered until
        // the holder is activated. The first child then appears at once, and the next one within 8
        // frames.
        row.StartEnablingChildren();
        holder.SetActive(true);
        Assert.Equal(1, Count());
        StepFrames(8);
        Assert.Equal(2, Count());
        // Starting again in the middle hides the second child and begins anew with the first.
        row.StartEnablingChildren();
        Assert.Equal(1, Count());
        StepFrames(8);
        Assert.Equal(2, Count());
        StepFrames(8);
        Assert.Equal(3, Count());

        // Looks at each child's own flag, so the count does not depend on whether the holder is
        // active.
        int Count() => holder.Transform.Count(static child => child.SceneObject.ActiveSelf);
    }

    [Fact]
    public void SelfDisablerFadesOutAndEnablesTheNextObject()
    {
        var message = new SceneObject("message", typeof(UiRect), typeof(CanvasGroup)).AddComponent<SelfDisabler>();
        var next = new SceneObject("next");
        next.SetActive(false);
        message._fade = true;
        message._fadeTime = 0.5f;
        message.objectsToEnableOnDisable = [next];
        message.StartDisableCountdown();
        StepFrames(75);
        // Frame 75 falls inside the fade of 0.5 s, and by frame 95 the object must be inactive and
        // the next one active.
        Assert.InRange(message.GetComponent<CanvasGroup>()!.Alpha, 0.3f, 0.7f);
        StepFrames(20);
        Assert.Equal((false, true), (message.SceneObject.ActiveSelf, next.ActiveSelf));

        var badge = new SceneObject("badge").AddComponent<Zorvik.UI.NewContent>();
        var inner = new SceneObject("inner").AddComponent<Zorvik.UI.NewContent>();
        foreach (Zorvik.UI.NewContent one in new[] { badge, inner })
            one.ImageNewContent = Child(Canvas.Transform, 1f, 1f).SceneObject.AddComponent<Image>();
        // A click on the badge must also hide the image of the content that depends on it.
        badge.AddChildrenDependency(inner);
        badge.OnButtonClick();
        Assert.False(badge.ImageNewContent!.SceneObject.ActiveSelf);
        Assert.False(inner.ImageNewContent!.SceneObject.ActiveSelf);
    }

    [Fact]
    public void SwitchersApplyTheColourOrOpacityOfTheirState()
    {
        var image = Child(Canvas.Transform, 1f, 1f).SceneObject.AddComponent<Image>();
        var two = image.SceneObject.AddComponent<ImageColorSwitcher>();
        two._image = image;
        two._onColor = Color.Red;
        two._offColor = Color.Blue;
        // Both start flags are set, and the on state must win.
        two._startOn = true;
        two._startOff = true;
        StepFrames(1);
        Assert.Equal((true, Color.Red), (two.IsOn, image.Color));
        two.Switch(false);
        Assert.Equal(Color.Blue, image.Color);
        // Without an image the switch reports an error instead of throwing.
        two._image = null;
        two.Switch(true);
        ExpectError("Image not set !");

        var group = image.SceneObject.AddComponent<CanvasGroup>();
        var several = image.SceneObject.AddComponent<CanvasGroupAlphaMultiSwitcher>();
        several._canvasGroup = group;
        several._alphaValues = [1f, 0.5f];
        several.Switch(1);
        // Two opacities allow the indices 0 and 1. Index 2 is refused with an error, and the state
        // chosen before, index 1 with opacity 0.5, remains.
        several.Switch(2);
        ExpectError("Index too high for switcher states : Index : 2/ switcher : 2");
        Assert.Equal((1, 0.5f), (several.CurrentIndex, group.Alpha));
    }

    [Fact]
    public void SelectorShowsItsNextStateOnEachPress()
    {
        MultiplayerVehicleSelectorControlItem choice = Make<MultiplayerVehicleSelectorControlItem>();
        choice._text = Child(choice.Transform, 1f, 1f).SceneObject.AddComponent<Label>();
        choice._states = [new() { _textIdentifier = "Tilt" }, new() { _textIdentifier = "Wheel" }, new() { _textIdentifier = "Arrows" }];
        choice._initialStateIndex = 1;
        TestTexts.Load();
        StepFrames(1);
        Assert.Equal("Wheel", choice._text.Text);
        // Starting from index 1, the first press leads to index 2 and the second wraps round to
        // index 0.
        foreach (string expected in new[] { "Arrows", "Tilt" })
        {
            choice.OnSubmit(new EventData(Events));
            Assert.Equal(expected, choice._text.Text);
        }
        // An index below zero wraps to the other end, so -1 selects the last of the three states.
        choice.CurrentStateIndex = -1;
        Assert.Equal("Arrows", choice._text.Text);
    }

    [Fact]
    public void LinkedTextsShareTheSmallestSize()
    {
        Label[] texts = [MakeText(400f), MakeText(90f), MakeText(200f)];
        var linker = new SceneObject("linker").AddComponent<TextSizeLinker>();
        linker._linkedTexts = [.. texts];
        StepFrames(2);
        // The label with a width of 90 needs the smallest letters for the same word, and the
        // widest label has to adopt that size.
        Assert.True(texts[0].FontSize < 30f);
        foreach (Label text in texts)
        {
            Assert.Equal(texts[1].FontSize, text.FontSize);
            // Automatic sizing has to be off after linking, or each label would choose its own
            // size again.
            Assert.False(text.IsAutoSized);
        }
        float before = texts[1].FontSize;
        // The short word fits the narrow label at a larger size, so the shared size has to grow
        // once the texts are linked again.
        texts[1].Text = "Cup";
        linker.ForceRelink();
        StepFrames(2);
        Assert.True(texts[1].FontSize > before);
        Assert.Equal(texts[0].FontSize, texts[2].FontSize);

        Label MakeText(float width)
        {
            var text = Child(Canvas.Transform, width, 60f).SceneObject.AddComponent<Label>();
            text.Text = "Championship";
            text.IsAutoSized = true;
            // Without line breaks the width of the label decides how far the word must shrink
            // within 5 to 40.
            text.Wraps = false;
            text.MinSize = 5f;
            text.MaxSize = 40f;
            return text;
        }
    }

    [Fact]
    public void TextShadowIsDrawnBehindTheText()
    {
        var shadow = Child(Canvas.Transform, 100f, 50f).SceneObject.AddComponent<RichTextShadow>();
        var letters = new UiVertex[20];
        for (int i = 0; i < letters.Length; i++)
            letters[i].Position = new Vector3(i, 0f, 0f);
        UiVertex[] drawn = [.. letters];
        // The 20 vertices go in with a count of 5, so four belong to each unit. The array is
        // passed by reference because a longer one replaces it.
        shadow.ModifyVertices(ref drawn, 5);
        Assert.Equal(40, drawn.Length);
        for (int i = 0; i < letters.Length; i++)
        {
            // The shadow takes the first 20 places and the unchanged letters the last 20, since
            // vertices that come earlier are drawn behind later ones.
            Assert.Equal(letters[i], drawn[20 + i]);
            Assert.Equal(letters[i].Position + new Vector3(1f, -1f, 0f), drawn[i].Position);
            Assert.Equal((Color32)shadow.EffectColor, drawn[i].Color);
        }
        // Each part of the distance is limited, so 1000 becomes 600.
        shadow.EffectDistance = new Vector2(1000f, 0f);
        Assert.Equal(new Vector2(600f, 0f), shadow.EffectDistance);
    }

    [Fact]
    public void NumberAnimatesToItsNewValue()
    {
        var label = Child(Canvas.Transform, 100f, 50f).SceneObject.AddComponent<Label>();
        var number = label.SceneObject.AddComponent<TextAnimator>();
        label.SceneObject.AddComponent<AutoWidthRichText>();
        number.Text = label;
        number.ForceSign = true;
        number.SetValueAnimated(100f);
        StepFrames(8);
        Assert.InRange(number.Value, 30f, 70f);
        StepFrames(10);
        Assert.Equal("+100", label.Text);
        // AutoWidthRichText must have adjusted the width of the rectangle to the final text.
        Assert.Equal(label.PreferredWidth, label.UiRect.Size.X);
        number.SetValueAnimated(0f);
        StepFrames(4);
        // Setting a value directly has to stop the running animation. Otherwise the 20 frames that
        // follow would end at 0 instead of -5.
        number.SetValue(-5f);
        StepFrames(20);
        Assert.Equal("-5", label.Text);
        number.TextFromFloatFunction = static (value, size) => $"{value} <size={size}>km</size>";
        number.SetValue(5f);
        // The forced plus sign also appears when a custom function builds the text.
        Assert.Equal("+5 <size=27>km</size>", label.Text);
        Assert.Equal("<mspace=18>", MonospaceHelper.Begin(label));
    }
}
