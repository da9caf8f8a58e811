/*
 * Tests an AnimationGenerator, which turns descriptions of a trigger and an animated property into
 * clips and plays them on a control. Describe builds one description and Make puts any number of
 * them on a clickable rectangle. The generator handles them during the next frames, so a test has
 * to step the game before it looks for a clip, an error or a reaction to the mouse. The tests
 * cover the shape of the clips, clicks and drags, the colours of a disabled control and duplicate
 * triggers.
 */
using Zorvik.UI.Animation;
using AnimatedProperty = Zorvik.UI.Animation.AnimatedProperty;

namespace Zorvik.Tests.Ui;

/// <summary>Small animations of buttons, generated from descriptions.</summary>
public sealed class GeneratedAnimationTests : UiTest
{
    public GeneratedAnimationTests() => StaticConstructorAttribute.Initialize();

    /// <summary>
    /// Returns a description with a single enabled property that takes 0.5 seconds. The caller's
    /// action runs last, so it can override the duration and everything else set here.
    /// </summary>
    private static GeneratedAnimation Describe(
        GeneratedAnimationTrigger trigger,
        GeneratedAnimationProperty property,
        Action<AnimatedProperty> set
    )
    {
        var description = new GeneratedAnimation { _trigger = trigger, _animatedPropertiesFlag = 1 };
        // The repair comes before AnimatedProperties is indexed below, where the entry of the
        // property must already exist.
        description.RepairScriptedBehaviour();
        description._animationName = description.GetAnimationName();
        AnimatedProperty moved = description.AnimatedProperties[(int)property]!;
        moved.Enabled = true;
        moved._animationDuration = 0.5f;
        set(moved);
        return description;
    }

    private AnimationGenerator Make(params GeneratedAnimation[] descriptions)
    {
        UiRect rect = Child(Canvas.Transform, 200f, 100f);
        // The image makes the rectangle a target for the pointer, which the click test relies on.
        rect.SceneObject.AddComponent<Image>().BlocksPointers = true;
        var generator = rect.SceneObject.AddComponent<AnimationGenerator>();
        generator.GeneratedAnimations.AddRange(descriptions);
        return generator;
    }

    [Fact]
    public void GeneratedClipFollowsItsDescription()
    {
        (float Time, float Scale)[][] ways =
        [
            [(0f, 1f), (0.3f, 1.24f), (0.5f, 1.2f)],
            [(0f, 1f), (0.15f, 1.24f), (0.25f, 1.2f), (0.5f, 1f)],
            [(0f, 1f), (0.2f, 1f), (0.5f, 1.24f), (0.7f, 1.2f)],
            [(0f, 1.2f), (0.2f, 1.24f), (0.5f, 1f)],
        ];
        Action<AnimatedProperty>[] settings =
        [
            static p => { },
            static p => p._pingPong = true,
            static p => p._animationDelay = 0.2f,
            static p => p._revert = true,
        ];
        for (int i = 0; i < ways.Length; i++)
        {
            int way = i;
            AnimationGenerator generator = Make(
                Describe(GeneratedAnimationTrigger.ScriptCalled, GeneratedAnimationProperty.LocalScale, property =>
                {
                    property._curve = CurveType.EaseBackOut;
                    property._endValue = new Vector3(1.2f, 1.2f, 5f);
                    settings[way](property);
                })
            );
            StepFrames(1);
            ClipState clip = generator.GetComponent<ClipPlayer>()!["ScriptCalled_Animation"]!;
            Assert.Equal(ways[i][^1].Time, clip.Length, 4);
            foreach ((float time, float scale) in ways[i])
            {
                clip.Clip.Sample(generator.SceneObject, time);
                Assert.Equal(scale, generator.Transform.LocalScale.X, 3);
                // The description asks for a depth of 5, but the clip leaves z at 1.
                Assert.Equal(1f, generator.Transform.LocalScale.Z, 3);
            }
        }
    }

    [Fact]
    public void ClickPlaysTheAnimationOnceAndADragDoesnt()
    {
        GeneratedAnimation press = Describe(GeneratedAnimationTrigger.OnClick, GeneratedAnimationProperty.LocalScale, static property =>
            property._endValue = new Vector3(0.5f, 0.5f, 1f)
        );
        int played = 0;
        press.Event!.AddListener(() => played++);
        AnimationGenerator generator = Make(press);
        StepFrames(2);
        Input.Mouse = CentreOf(generator);
        Press();
        Release();
        StepFrames(5);
        // The scale is between its start and the end value, so the next click arrives while the
        // animation is playing. That click must not start it again, which is why one play is
        // counted below.
        Assert.InRange(generator.Transform.LocalScale.X, 0.5f, 0.9f);
        Click(CentreOf(generator));
        StepFrames(60);
        // After the click animation the control is back at its full scale, although the end value
        // is 0.5.
        Assert.Equal((1, 1f), (played, generator.Transform.LocalScale.X));

        Press();
        // The rectangle is 200 wide, so 60 to the right of the centre is still inside it. The
        // distance of the drag cancels the click, even though the mouse returns before the
        // release.
        Input.Mouse += new Vector2(60f, 0f);
        StepFrames(2);
        Input.Mouse -= new Vector2(60f, 0f);
        Release();
        StepFrames(60);
        Assert.Equal(1, played);
    }

    [Fact]
    public void ReenabledControlRestoresItsColours()
    {
        AnimationGenerator generator = Make();
        Color[] colors = [new(1f, 0.5f, 0.25f), new(0f, 0f, 0f, 0f), new(0f, 0f, 0f, 0.3f)];
        Image[] images =
        [
            .. colors.Select(color =>
            {
                var image = Child(generator.Transform, 10f, 10f).SceneObject.AddComponent<Image>();
                image.Color = color;
                return image;
            }),
        ];
        generator.Interactable = false;
        // Disabling multiplies all four channels by 0.64, for example 0.5 to 0.32 and an alpha of
        // 1 to 0.64. A transparent image stays transparent.
        Assert.Equal((new Color(0.64f, 0.32f, 0.16f, 0.64f), 0f), (images[0].Color, images[1].Color.A));
        // A colour that is set while the control is disabled wins over the remembered one, so this
        // image stays red below.
        images[2].Color = Color.Red;
        generator.Interactable = true;
        Assert.Equal([colors[0], colors[1], Color.Red], images.Select(static image => image.Color));
    }

    [Fact]
    public void DuplicateTriggerDisablesTheAnimationGenerator()
    {
        GeneratedAnimation Show() => Describe(GeneratedAnimationTrigger.OnEnable, GeneratedAnimationProperty.LocalScale, static _ => { });
        AnimationGenerator generator = Make(Show(), Show());
        StepFrames(1);
        ExpectError("Trigger \"OnEnable\" was found multiple times");
        Assert.False(generator.Enabled);
    }
}
