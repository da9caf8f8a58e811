using Zorvik.UI;

namespace Zorvik.Tests.Ui;

/// <summary>Animators that scale, light up and move small parts of screens. A frame lasts a sixtieth of a second.</summary>
public sealed class AnimatorTests : GameTest
{
    /// <summary>The scale after half of a one-second animation, and long after its end.</summary>
    [Theory]
    [InlineData(true, false, 1.15f, 1f)]
    [InlineData(false, false, 1.15f, 1.3f)]
    public void ScaleAnimatorReturnsToItsInitialScaleOnlyWithPingPong(bool comesBack, bool repeats, float half, float end)
    {
        ScaleAnimator animator = Add<ScaleAnimator>();
        animator.PingPong = comesBack;
        animator.Repeat = repeats;
        StepFrames(30);
        Assert.Equal(half, animator.Transform.LocalScale.X, 0.02f);
        StepFrames(150);
        Assert.Equal(end, animator.Transform.LocalScale.X, 0.001f);
        animator.Enabled = false;
        Assert.Equal(1f, animator.Transform.LocalScale.X);
    }

    [Fact]
    public void ReversedScaleAnimatorContinuesFromItsCurrentScale()
    {
        ScaleAnimator animator = Add<ScaleAnimator>();
        animator.SmoothAnimation = false;
        animator.Repeat = false;
        StepFrames(18);
        float size = animator.Transform.LocalScale.X;
        animator.ReverseScaleAnimator();
        StepFrames(1);
        Assert.InRange(animator.Transform.LocalScale.X, size - 0.011f, size);
        StepFrames(18);
        Assert.Equal(1f, animator.Transform.LocalScale.X, 0.001f);
    }

    [Fact]
    public void ColourPulseOfAnImageEndsInItsOriginalColour()
    {
        PulseColor pulse = Add<PulseColor>();
        pulse._image = pulse.SceneObject.AddComponent<Image>();
        pulse._image.Color = Color.Black;
        pulse.TargetColor = Color.White;
        pulse.NbRepetitions = 2;
        int ends = 0;
        pulse.PulseFinishedEvent += () => ends++;
        pulse.StartPulse();
        StepFrames(30);
        Assert.Equal(0.5f, pulse._image.Color.R, 0.04f);
        StepFrames(60);
        Assert.Equal(0.375f, pulse._image.Color.R, 0.04f);
        StepFrames(40);
        Assert.Equal((Color.Black, 1), (pulse._image.Color, ends));
    }

    [Fact]
    public void ShaderPropertiesAnimatorLeavesSharedMaterialsAlone()
    {
        var shared = new Material(BuiltInShaders.Surface);
        ShaderPropertiesAnimator animator = Add<ShaderPropertiesAnimator>();
        SceneObject AddBody(string name)
        {
            var body = new SceneObject(name, typeof(MeshRenderer));
            body.Transform.SetParent(animator.Transform);
            body.GetComponent<MeshRenderer>()!.SharedMaterial = shared;
            return body;
        }

        SceneObject body = AddBody("Body_01");
        animator._animationDatas =
        [
            new()
            {
                TransformName = "Body",
                PropertyName = "_Gloss",
                StartValue = 0.2f,
                EndValue = 0.8f,
                InstantiateMaterials = true,
            },
        ];
        float before = shared.GetFloat("_Gloss");
        StepFrames(1);
        animator.PlayForward();
        StepFrames(61);
        Assert.Equal(0.8f, body.GetComponent<MeshRenderer>()!.SharedMaterial!.GetFloat("_Gloss"), 0.001f);
        Assert.Equal(before, shared.GetFloat("_Gloss"));

        EngineObject.Destroy(body);
        StepFrames(1);
        body = AddBody("Body_02");
        StepFrames(1);
        Assert.Equal(0.8f, body.GetComponent<MeshRenderer>()!.SharedMaterial!.GetFloat("_Gloss"), 0.001f);
    }

    [Fact]
    public void PaddingAnimationReversesFromItsCurrentValue()
    {
        var holder = new SceneObject("thing", typeof(UiRect));
        holder.SetActive(false);
        LayoutGroup layout = holder.AddComponent<VerticalLayout>();
        layout.Padding = new Padding(4, 0, 0, 0);
        var animation = holder.AddComponent<LayoutGroupPaddingAnimation>();
        animation._layoutGroup = layout;
        animation._paddingOffset = [104, 0, 0, 20];
        holder.SetActive(true);
        animation.Play();
        StepFrames(15);
        Assert.InRange(layout.Padding.Left, 48, 60);
        animation.PlayBack();
        StepFrames(15);
        Assert.InRange(layout.Padding.Left, 24, 34);
        StepFrames(20);
        Assert.Equal(new Padding(4, 0, 0, 0), layout.Padding);
    }

    private static T Add<T>()
        where T : Component, new() => new SceneObject("thing", typeof(UiRect)).AddComponent<T>();
}
