namespace Zorvik.Tests.Animation;

public sealed class SequenceTests : EngineTest
{
    private static readonly List<string> _calls = [];

    private sealed class Receiver : Component
    {
        private void Say(string text) => _calls.Add(text);
    }

    private readonly SceneObject _stage = new("stage");
    private readonly SceneObject _camera = new("camera");
    private readonly SceneObject _car = new("car");

    public SequenceTests() => _calls.Clear();

    private SequencePlayer Make()
    {
        _stage.SetActive(false);
        _car.AddComponent<Receiver>();
        AnimationClip flight = new ClipBuilder("flight", _camera.Transform).Change(
            _camera.Transform,
            Animated.LocalPosition,
            default,
            new Vector3(10f, 0f, 0f),
            1f,
            Ease.Linear
        );
        AnimationClip arrival = new ClipBuilder("arrival", _car.Transform).Change(
            _car.Transform,
            Animated.LocalPosition,
            default,
            new Vector3(0f, 0f, 4f),
            0.4f,
            Ease.Linear
        );
        arrival.AddEvent(new ClipEvent(0f, "Say", "here"));
        arrival.AddEvent(new ClipEvent(0.4f, "Say", "there"));
        return _stage.AddComponent<SequencePlayer>().Add(_car, arrival, 0.8f).Add(_camera, flight);
    }

    private (float Camera, float Car) Places =>
        (MathF.Round(_camera.Transform.LocalPosition.X, 3), MathF.Round(_car.Transform.LocalPosition.Z, 3));

    private static void Run(int tenths)
    {
        for (int i = 0; i < tenths; i++)
            GameLoop.Step(0.1);
    }

    [Fact]
    public void SequencePlaysClipsOfSeveralObjectsOnOneTimeline()
    {
        SequencePlayer player = Make();
        Assert.Equal(1.2f, player.Duration, 1e-5f);
        _stage.SetActive(true);
        Run(1);
        Assert.True(player.IsPlaying);
        Run(5);
        Assert.Equal((5f, 0f), Places);
        Assert.Equal(0.5f, player.Time, 1e-5f);
        Run(4);
        Assert.Equal((9f, 1f), Places);
        Assert.Equal(["here"], _calls);
        Run(5);
        Assert.Equal((10f, 4f), Places);
        Assert.Equal(["here", "there"], _calls);
        Assert.Equal((false, 0f), (player.IsPlaying, player.Time));
    }

    [Fact]
    public void SequenceStartsAtAGivenTimeAndStopsWithItsObject()
    {
        SequencePlayer player = Make();
        player.PlaysOnActivation = false;
        player.InitialTime = 0.2f;
        _stage.SetActive(true);
        Run(1);
        Assert.False(player.IsPlaying);
        player.Time = 0.9f;
        player.Play();
        Run(1);
        Assert.Equal((9f, 1f), Places);
        Assert.Empty(_calls);
        player.Pause();
        Run(2);
        player.Play();
        Run(2);
        Assert.Equal((10f, 2f), Places);
        _stage.SetActive(false);
        Assert.Equal((false, 0.2f), (player.IsPlaying, player.Time));
        player.Loops = true;
        _stage.SetActive(true);
        player.Play();
        Run(13);
        Assert.Equal(2f, Places.Camera, 1e-3f);
    }
}
