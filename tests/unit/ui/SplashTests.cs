using System.Collections;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

public sealed class SplashTests : GameTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void SplashStepsPlayOneAfterAnother(bool hasBlock)
    {
        var holder = new SceneObject("splash");
        holder.SetActive(false);
        var splash = holder.AddComponent<SplashScreen>();
        var received = new List<string>();
        Step[] steps =
        [
            .. new[] { "a", "b" }.Select(name =>
            {
                Step step = new SceneObject(name).AddComponent<Step>();
                step.Received = received;
                return step;
            }),
        ];
        // Entries that aren't steps are left out.
        splash._steps = [steps[0], splash, null, steps[1]];
        splash._warmingTime = 0.1f;
        splash._interStepDuration = 0.1f;
        splash._fadeDuration = 0.1f;
        if (hasBlock)
            splash._fadeBlock = new SceneObject("block").AddComponent<Image>();
        splash.OnSplashScreenFinished = () => received.Add("end");
        holder.SetActive(true);
        Assert.Equal(["stop a", "stop b"], received);
        StepFrames(120);
        Assert.Equal(["play a", "stop a", "play b", "stop b", "end"], received.Skip(2));
        if (hasBlock)
            Assert.Equal((false, 0f), (splash._fadeBlock!.SceneObject.ActiveSelf, splash._fadeBlock.Color.A));
    }

    [Fact]
    public void SwitchCameraEnablesOnlyOneCamera()
    {
        Camera first = new SceneObject("first").AddComponent<Camera>();
        Camera second = new SceneObject("second").AddComponent<Camera>();
        var holder = new SceneObject("scene");
        holder.SetActive(false);
        var manager = holder.AddComponent<TempSceneManager>();
        manager._firstCamera = first;
        holder.SetActive(true);
        StepFrames(70);
        Assert.Equal(60f, manager.FrameRates.Last, 0.5f);
        TempSceneManager.SwitchCamera(second);
        Assert.Equal((false, true), (first.Enabled, second.Enabled));
        TempSceneManager.SwitchCamera(null);
        Assert.Equal((true, false), (first.Enabled, second.Enabled));
    }

    private sealed class Step : Component, ISplashscreenStep
    {
        public List<string> Received = [];

        public IEnumerator UpdateRoutine
        {
            get { yield return null; }
        }

        public void Play() => Received.Add($"play {SceneObject.Name}");

        public void Stop() => Received.Add($"stop {SceneObject.Name}");
    }
}
