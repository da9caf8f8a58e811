/*
 * Tests small trial tools for routines, cameras, easing, culling, currencies, stories and time
 * offsets. Most tests add one component to a new scene object, set its fields, step frames and
 * compare what it shows or moves. The routine tests compare log lines instead, which CaptureLines
 * collects in order while an action runs. Several tests change Clock.TimeScale or rely on the
 * fixed frame length, so their frame counts and expected values belong together.
 */
using SeasonalContent;
using Zorvik.Common;
using Zorvik.Common.Tools;
using Zorvik.Kivo.Debug;
using Zorvik.Kivo.Event.Debug;

namespace Zorvik.Tests.Core;

/// <summary>Small tools with which developers try out a single thing.</summary>
public sealed class DeveloperTrialTests : GameTest
{
    /// <summary>
    /// Returns the messages logged while the action runs, without level or stack trace. Routines go
    /// on only when frames are stepped, so the action has to step them itself if their later lines
    /// are wanted.
    /// </summary>
    private static List<string> CaptureLines(Action action)
    {
        var lines = new List<string>();
        void Listen(string message, string stackTrace, LogLevel level) => lines.Add(message);
        Log.Written += Listen;
        action();
        Log.Written -= Listen;
        return lines;
    }

    [Fact]
    public void RoutinesWaitForNestedRoutines()
    {
        // Starting a routine runs it at once up to its first wait, so the first lines of both
        // appear before any frame.
        Assert.Equal(["====Start Test1====", "Test1:0", "====Start Test2====", "Test2:0"], CaptureLines(RoutineTest.Begin));
        // Test1 waits for its nested routine while Test2 continues on its own, which is why
        // Test2:1 falls between the lines of SubTest1.
        Assert.Equal(
            ["Test1:1", "SubTest1:0", "Test2:1", "SubTest1:1", "SubSubTest1:0", "SubSubTest1:1"],
            CaptureLines(static () => StepFrames(8))
        );
        string[] fade = ["Begin transition", "fade 0", "fade 1", "fade 2", "End transition"];
        // The same fade runs before and after the load, and each part has to finish before the
        // next begins.
        Assert.Equal(
            [.. fade, "Begin load", "End load", .. fade],
            CaptureLines(static () =>
            {
                RoutineManager.Start(RoutineTest.TestLoad());
                StepFrames(30);
            })
        );
    }

    [Fact]
    public void ExternalOperationWaitsForSecondsAndFrames() =>
        Assert.Equal(
            ["A - 1", "A - 2", "A - 3", "A - 4"],
            CaptureLines(static () =>
            {
                // Stopping the game time shows that the waits in seconds use real time, otherwise
                // the routine would never finish.
                Clock.TimeScale = 0f;
                RoutineEx routine = RoutineManager.Start(DebugExternalOperations.Run("A"));
                // A frame lasts 1/60 s, so 300 frames are 5 s and too short, while 340 frames,
                // about 5.7 s, are enough.
                StepFrames(300);
                Assert.False(routine.IsDone);
                StepFrames(40);
                Assert.True(routine.IsDone);
            })
        );

    /// <summary>
    /// Without updateOffset the camera's own offset of (1, 1) overrides its placement: 10 + 1 = 11.
    /// With it, the offset is taken from the placement, 5 - 0, which gives 10 + 5 = 15.
    /// </summary>
    [Theory]
    [InlineData(false, 11f, 1f)]
    [InlineData(true, 15f, 0f)]
    public void FixedOffsetCameraKeepsItsOffsetToTheTarget(bool isTakenOver, float x, float y)
    {
        Transform car = new SceneObject("Car").Transform;
        var camera = new SceneObject("Camera").AddComponent<FixedOffsetCam>();
        camera._target = car;
        camera.updateOffset = isTakenOver;
        camera.Transform.Position = new Vector3(5f, 0f, 0f);
        // This frame lets the camera take over its offset while the car is still at zero. If the
        // car moved first, the offset would be 5 - 10.
        StepFrames(1);
        car.Position = new Vector3(10f, 0f, 0f);
        StepFrames(1);
        Assert.Equal((x, y), (camera.Transform.Position.X, camera.Transform.Position.Y));
    }

    [Fact]
    public void EasingDebuggerDrawsItsCurveRepeatedly()
    {
        var curve = new SceneObject("Curve").AddComponent<EasingDebugger>();
        curve.EasingPeriod = -1f;
        // Zero and negative periods are raised to a small minimum, which keeps the period
        // positive.
        Assert.Equal(0.001f, curve.EasingPeriod);
        curve.EasingPeriod = 1f;
        curve.Width = 10;
        curve.Height = 100;
        curve.Type = EasingType.Linear;
        // Each frame takes 0.3 s.
        Clock.TimeScale = 18f;
        // Time also passes without a transform to move.
        StepFrames(1);
        curve.EasedTransform = new SceneObject("Dot").Transform;
        // The points stand for 0.3, 0.6, 0.9 and 1.2 s of a 1 s period and a width of 10. The last
        // one wraps around to 0.2 and gives 2, so the remainder isn't lost. With linear easing and
        // a height of 100, y is ten times x.
        foreach (float x in new[] { 3f, 6f, 9f, 2f })
        {
            StepFrames(1);
            Assert.Equal(x, curve.EasedTransform.LocalPosition.X, 0.01f);
            Assert.Equal(x * 10f, curve.EasedTransform.LocalPosition.Y, 0.1f);
        }
    }

    /// <summary>
    /// With a radius of 0.2 and the near plane at 0.5, a sphere at 0 ends before the plane, one at
    /// 0.5 reaches from 0.3 to 0.7 and crosses it, and one at 5 lies behind it.
    /// </summary>
    [Theory]
    [InlineData(0f, "#e53939", "Outside")]
    [InlineData(5f, "#39e54e", "Inside")]
    [InlineData(0.5f, "#e5bb39", "Intersects")]
    public void FrustumDebuggerShowsWhetherTheSphereIsVisible(float distance, string color, string state)
    {
        var eye = new SceneObject("Eye").AddComponent<Camera>();
        var tool = new SceneObject("Tool", typeof(UiRect)).AddComponent<FrustumFunctionsDebugger>();
        tool.TestCamera = eye;
        tool.CulledSphere = new SceneObject("Sphere").AddComponent<SphereCollider>();
        tool.DebugText = tool.SceneObject.AddComponent<Label>();
        tool.LoopTimes = -3;
        // At least one loop is kept, whatever is set.
        Assert.Equal(1, tool.LoopTimes);
        eye.NearPlane = 0.5f;
        tool.CulledSphere.Radius = 0.2f;
        tool.CulledSphere.Transform.Position = new Vector3(0f, 0f, distance);
        StepFrames(1);
        Assert.Equal($"Current State : <color={color}>{state}</color>", tool.DebugText.Text);
    }

    [Fact]
    public void CurrencyPreviewClosesWhenAGameRuns()
    {
        var tool = new SceneObject("Tool").AddComponent<DebugCurrency>();
        tool.TestAllFontCurrencies();
        StepFrames(2);
        Assert.Contains("[CHF]", tool.Shown!.GetComponentInChildren<Label>()!.Text);
        // The mere presence of a game manager closes the preview within the next frames.
        new SceneObject("Game").AddComponent<GameManager>();
        StepFrames(2);
        Assert.Null(tool.Shown);
        // The game manager logs errors because there is nothing to start.
        ClearErrors();
    }

    [Fact]
    public void DebugObjectsOfOldLevelsAreRemoved()
    {
        SceneObject panel = new SceneObject("Panel").AddComponent<KivoDebugPanel>().SceneObject;
        SceneObject data = new SceneObject("Data").AddComponent<DebugDataManager>().SceneObject;
        // The panel switches its object off as soon as it is added, without a frame in between.
        Assert.False(panel.ActiveSelf);
        StepFrames(1);
        // The variable still holds its reference. The comparison is true because a destroyed
        // engine object counts as equal to null, and the destruction has taken effect by the end
        // of the frame.
        Assert.True(data == null);
    }

    /// <summary>
    /// There are six stories, so the seventh call returns the first again. The last word tells
    /// whether a story has a link image.
    /// </summary>
    [Fact]
    public void DebugSocialCyclesThroughItsStories()
    {
        var panel = new SceneObject("Panel").AddComponent<DebugSocial>();
        Assert.Equal(
            [
                "complete race True",
                "complete race False",
                "earn level False",
                "finish race False",
                "win daily_event False",
                "beat record False",
                "complete race True",
            ],
            Enumerable
                .Range(0, 7)
                .Select(_ => panel.MakeNextStory())
                .Select(static story => $"{story.StoryAction} {story.StoryObject} {story.LinkImage is not null}")
        );
    }

    [Fact]
    public void DebugTimeControlRaisesTimeChanged()
    {
        new SceneObject("Seasons").AddComponent<SeasonalManager>().TimeOffset = TimeSpan.FromDays(2);
        var control = new GPEventDebugTimeControl();
        var changes = new List<bool>();
        control.TimeChangedEvent += changes.Add;
        // The handler is added twice but heard once per change, so three calls give three entries.
        control.TimeChangedEvent += changes.Add;
        control.AddMonth();
        // A month counts as 30 days and is added to the offset already in the seasonal manager: 2
        // + 30 = 32.
        Assert.Equal(32, control.Offset.Days);
        control.SubMonth();
        control.ResetTime();
        // After SubMonth 2 days are left, and ResetTime removes these as well instead of returning
        // to the initial offset.
        Assert.Equal(TimeSpan.Zero, control.Offset);
        Assert.Equal([true, false, true], changes);
    }
}
