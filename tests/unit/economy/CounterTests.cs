using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Tests.Ui;

/// <summary>Counters end at the player's amount, whatever happens during their animation.</summary>
public sealed class CounterTests : UiTest
{
    private const int Second = 60;

    public CounterTests() => StaticConstructorAttribute.Initialize();

    private TextCounter MakeCounter(float value = 0f)
    {
        UiRect place = Child(Canvas.Transform, 200f, 50f, "counter");
        place.SceneObject.AddComponent<Label>();
        var counter = place.SceneObject.AddComponent<TextCounter>();
        counter._showUnit = false;
        counter.Value = value;
        return counter;
    }

    private UITarget MakeTarget() => Child(Canvas.Transform, 1f, 1f).SceneObject.AddComponent<UITarget>();

    private T MakeAnimation<T>()
        where T : ITextCounterAnimation, new() => Child(Canvas.Transform, 1f, 1f).SceneObject.AddComponent<T>();

    private static int CountFlying() => Scenes.FindComponents<Label>().Count(static label => label.Name == "SubValue");

    [Fact]
    public void CounterFormatsItsValueWithUnitAndSeparators()
    {
        TextCounter counter = MakeCounter();
        string icon = FormatHelper.GetConsumableIcon(Consumable.KivoTicket);
        (string, Action<TextCounter>, float)[] cases =
        [
            ("1500", static c => { }, 1500f),
            (
                $"50% {icon}",
                static c =>
                {
                    c._format = TextCounter.Format.Percent;
                    c._showUnit = true;
                    c._unit = Consumable.KivoTicket;
                },
                50f
            ),
            ($"{icon} 50%", static c => c._placeUnitOnLeft = true, 50f),
            (
                "12.345",
                static c =>
                {
                    c._format = TextCounter.Format.Normal;
                    c._showUnit = false;
                    c._useThousandSeparator = true;
                },
                12345f
            ),
            ("1.235", static c => { }, 1234.6f),
            ("<mspace=18>7</mspace>", static c => c._useMonospace = true, 7f),
            (
                "tons",
                static c =>
                {
                    c._useMonospace = false;
                    c._isInfinite = true;
                },
                7f
            ),
            ("<mspace=18> 01:15:50</mspace>", static c => c._format = TextCounter.Format.RaceTime, 75.5f),
        ];
        foreach ((string text, Action<TextCounter> set, float value) in cases)
        {
            set(counter);
            counter.Value = value;
            Assert.Equal(text, counter.TextLabel!.Text);
        }
    }

    [Fact]
    public void CounterEndsAtItsTargetValue()
    {
        var counter = Child(Canvas.Transform, 200f, 50f).SceneObject.AddComponent<TextCounter>();
        Label label = counter.SceneObject.AddComponent<Label>();
        counter._showUnit = false;
        counter.ChangeValueOverTime(100f, 1f);
        Assert.Equal("100", label.Text);

        counter.ChangeValueOverTime(200f, 1f);
        StepFrames(Second / 2);
        Assert.InRange(counter.Value, 140f, 160f);
        Assert.Equal(MathF.Truncate(counter.Value), counter.Value);
        // An amount that is added during an animation increases its target value.
        counter.AddOverTime(50f, 1f);
        counter.SceneObject.SetActive(false);
        Assert.Equal(250f, counter.Value);

        counter.SubOverTime(240f, 1f, clampToZero: true);
        counter.SceneObject.SetActive(true);
        Assert.Equal("10", label.Text);
        counter.SubOverTime(20f, 0.1f, clampToZero: true);
        StepFrames(Second);
        Assert.Equal("0", label.Text);
        counter.SubOverTime(3f, 0f, clampToZero: false);
        Assert.Equal("-3", label.Text);
    }

    [Theory]
    [InlineData(10f, 2.5f, false)]
    [InlineData(100f, 3f, true)]
    [InlineData(-30f, 10f, false)]
    public void IncrementAnimationsAddUpAndFinishOnce(float amount, float steps, bool isOverTime)
    {
        TextCounter counter = MakeCounter(1000f);
        var animation = MakeAnimation<TextCounterIncrementAnimation>();
        animation._counter = counter;
        animation._target = MakeTarget();
        animation._steps = steps;
        animation._changeCounterValueOverTime = isOverTime;
        int finished = 0;
        animation.AnimationFinishedEvent += () => finished++;
        animation.StartAnimation(amount);
        StepFrames(Second);
        Assert.Equal((0, false), (finished, animation.IsFinished));
        StepFrames(4 * Second);
        Assert.Equal((1, 1000f + amount, 0), (finished, counter.Value, CountFlying()));

        // The animation is restarted while it runs, and then skipped. Both amounts arrive.
        animation.StartAnimation(amount);
        StepFrames(Second * 3 / 2);
        animation.StartAnimation(2f * amount);
        StepFrames(Second / 2);
        animation.SkipAnimation();
        StepFrames(1);
        Assert.Equal(3, finished);
        Assert.Equal(1000f + 4f * amount, counter.Value);
        Assert.Equal(0, CountFlying());
        StepFrames(3 * Second);
        Assert.Equal((3, 1000f + 4f * amount), (finished, counter.Value));
    }

    [Fact]
    public void TransferAnimationAlwaysMovesTheWholeAmount()
    {
        TextCounter start = MakeCounter();
        TextCounter end = MakeCounter(5f);
        var animation = MakeAnimation<TextCounterTransfertAnimation>();
        animation.StartCounter = start;
        animation.EndCounter = end;
        int left = 0;
        int finished = 0;
        int mostFlying = 0;
        animation.LastIncrementLeavedEvent += () => left++;
        animation.AnimationFinishedEvent += () => finished++;

        start.Value = 95f;
        animation.StartAnimation();
        for (int frame = 0; frame < 5 * Second; frame++)
        {
            StepFrames(1);
            mostFlying = Math.Max(mostFlying, Scenes.FindComponents<TextCounterTransfertAnimation.Increment>().Count);
        }
        Assert.Equal(0f, start.Value);
        Assert.Equal(100f, end.Value);
        Assert.Equal(1, left);
        Assert.Equal(1, finished);
        Assert.InRange(mostFlying, 4, 7);

        (int Frames, Action Stop)[] flights =
        [
            (5 * Second, static () => { }),
            (Second / 2, animation.SkipAnimation),
            (2 * Second, animation.SkipAnimation),
            (2 * Second, () => animation.SceneObject.SetActive(false)),
        ];
        foreach ((int frames, Action stop) in flights)
        {
            float before = end.Value;
            start.Value = 40f;
            animation.StartAnimation();
            StepFrames(frames);
            stop();
            StepFrames(Second);
            Assert.Equal((0f, before + 40f, 0), (start.Value, end.Value, CountFlying()));
        }
        Assert.Equal(5, finished);
    }

    [Fact]
    public void TransferAnimationMovesTheAmountToTheHeadersCounter()
    {
        TextCounter start = MakeCounter(20f);
        TextCounter tickets = MakeCounter(3f);
        start.CounterUnit = Consumable.KivoTicket;
        var animation = MakeAnimation<TextCounterTransfertAnimation>();
        animation.StartCounter = start;
        Assert.False(animation.TryFindEndInHeader());
        var header = Child(Canvas.Transform, 10f, 10f).SceneObject.AddComponent<UIHeaderMenu>();
        header.SceneObject.AddComponent<UIHeaderFinder>();
        header._playerGold = tickets;
        Assert.True(animation.TryFindEndInHeader());
        animation.StartAnimation();
        animation.SkipAnimation();
        StepFrames(Second);
        Assert.Equal((0f, 23f), (start.Value, tickets.Value));
        // The animation increases the header's counter, unless that counter follows the wallet by itself.
        foreach ((bool follows, float after) in new[] { (false, 43f), (true, 43f) })
        {
            start.Value = 20f;
            Assert.True(animation.UseHeaderAsTarget(Consumable.KivoTicket));
            header.AutoRefreshWallet = follows;
            animation.StartAnimation();
            StepFrames(5 * Second);
            Assert.Equal((0f, after), (start.Value, tickets.Value));
        }
    }

    [Fact]
    public void PauseAllDelaysTransferAnimations()
    {
        TextCounter start = MakeCounter(100f);
        TextCounter end = MakeCounter();
        var animation = MakeAnimation<TextCounterTransfertAnimation>();
        animation.StartCounter = start;
        animation.EndCounter = end;
        animation.StartAnimation();
        ITextCounterAnimation.PauseAll();
        StepFrames(3 * Second);
        Assert.Equal((90f, 0f), (start.Value, end.Value));
        ITextCounterAnimation.UnpauseAll();
        StepFrames(5 * Second);
        Assert.Equal((0f, 100f), (start.Value, end.Value));
    }

    [Fact]
    public void SpentAmountFliesAwayFromItsCounter()
    {
        TextCounter counter = MakeCounter(50f);
        var animation = MakeAnimation<TextCounterInflateAnimation>();
        animation._counter = counter;
        animation._translationTarget = MakeTarget();
        animation.StartAnimation(20f);
        StepFrames(Second / 2);
        Assert.Equal((1, false), (CountFlying(), animation.IsFinished));
        StepFrames(Second);
        Assert.Equal(0, CountFlying());
        Assert.True(animation.IsFinished);
        Assert.Equal(30f, counter.Value);
    }

    [Fact]
    public void XPGaugeContinuesFromZeroAfterALevelUp()
    {
        var image = Child(Canvas.Transform, 100f, 10f).SceneObject.AddComponent<Image>();
        var gauge = image.SceneObject.AddComponent<XPGauge>();
        gauge._gaugeImage = image;
        int levels = 0;
        gauge._onLevelUp.AddListener(() => levels++);
        gauge.Init(0.8f);
        gauge.EnqueueNewValue(0.2f, -1f);
        gauge.EnqueueNewValue(gauge.LastQueuedValue + 0.3f, -1f);
        StepFrames(3);
        Assert.InRange(image.FillAmount, 0.85f, 0.95f);
        StepFrames(Second);
        Assert.Equal((1, 0.5f, 0.5f), (levels, gauge.Value, image.FillAmount));
        // The gauge also levels up if a duration is given.
        gauge.EnqueueNewValue(0.1f, 1f);
        StepFrames(Second / 2);
        Assert.InRange(image.FillAmount, 0.75f, 0.85f);
        StepFrames(Second / 2 + 5);
        Assert.Equal((2, 0.1f), (levels, gauge.Value));
    }
}
