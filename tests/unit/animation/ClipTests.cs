namespace Zorvik.Tests.Animation;

public sealed class ClipTests : EngineTest
{
    private sealed class Listener : Component
    {
        public readonly List<string> Received = [];

        private void Plain() => Received.Add("plain");

        internal void Count(int number) => Received.Add($"step {number}");

        private void Say(string text) => Received.Add(text);

        private void Take(SceneObject thing) => Received.Add(thing.Name);

        internal void Next() => GetComponent<ClipPlayer>()!.Play("next");
    }

    private const float Second = 1f;

    private readonly SceneObject _target = new("thing");

    /// <summary>Creates a clip that moves the local x from 0 to 10 in a second.</summary>
    private static AnimationClip Ramp(string name = "ramp", WrapMode mode = WrapMode.Default)
    {
        var clip = new AnimationClip(name) { WrapMode = mode };
        clip.SetCurve("", typeof(Transform), "localPosition.x", AnimationCurve.Linear((0f, 0f), (Second, 10f)));
        return clip;
    }

    private ClipPlayer Player(params AnimationClip[] clips)
    {
        var player = _target.AddComponent<ClipPlayer>();
        player.PlaysAutomatically = false;
        foreach (AnimationClip clip in clips)
            player.AddClip(clip, clip.Name);
        return player;
    }

    private float X => _target.Transform.LocalPosition.X;

    private static void Run(float seconds) => GameLoop.Step(seconds);

    [Fact]
    public void CurvesAnimatePropertiesOfChildrenByName()
    {
        UiRect card = new SceneObject("card").AddComponent<UiRect>();
        card.SetParent(_target.Transform, keepWorldPlace: false);
        card.LocalEulerAngles = new Vector3(0f, 30f, 0f);
        card.LocalScale = new Vector3(2f, 3f, 4f);
        var picture = card.SceneObject.AddComponent<Image>();
        picture.Color = new Color(0.1f, 0.2f, 0.3f, 0.4f);
        var text = new SceneObject("text").AddComponent<UiRect>().SceneObject.AddComponent<Label>();
        text.Transform.SetParent(card);
        var sprite = new Sprite(Texture.White, new Rect(0f, 0f, 1f, 1f), default);

        var clip = new AnimationClip("all");
        (string Path, Type Component, string Property, float Value)[] cases =
        [
            ("card", typeof(UiRect), "m_AnchoredPosition.y", 7f),
            ("card", typeof(Transform), "localEulerAngles.z", 200f),
            ("card", typeof(Transform), "localScale.x", 5f),
            ("card", typeof(Graphic), "m_Color.a", 0.5f),
            ("card/text", typeof(Graphic), "m_fontColor.r", 0.25f),
            ("card", typeof(Image), "m_Sprite", 0f),
        ];
        foreach ((string path, Type component, string property, float value) in cases)
            clip.SetCurve(path, component, property, AnimationCurve.Linear((0f, 0f), (1f, value)));
        clip.SetSteps("card", Animated.Sprite, (0.5f, sprite), (0f, null));
        clip.Sample(_target, 1f);

        Assert.Equal(new Vector2(0f, 7f), card.AnchoredPosition);
        Assert.True(Quaternion.Angle(Quaternion.Euler(0f, 30f, 200f), card.LocalRotation) < 0.1f);
        Assert.Equal(new Vector3(5f, 3f, 4f), card.LocalScale);
        Assert.Equal(new Color(0.1f, 0.2f, 0.3f, 0.5f), picture.Color);
        Assert.Equal(0.25f, text.Color.R);
        Assert.Same(sprite, picture.Sprite);
        clip.Sample(_target, 0.4f);
        Assert.Null(picture.Sprite);
    }

    [Fact]
    public void UnknownPropertiesAreLoggedAsErrors()
    {
        var clip = new AnimationClip("wrong");
        clip.SetCurve("", typeof(Transform), "localPosition.a", AnimationCurve.Linear((0f, 0f), (1f, 1f)));
        ExpectError("localPosition.a");
        clip.SetCurve("", typeof(Camera), "localScale.x", AnimationCurve.Linear((0f, 0f), (1f, 1f)));
        ExpectError("Camera");
        Assert.True(clip.IsEmpty);
    }

    [Theory]
    // Speed, start time, positions after 0.5, 1, 1.5 and 2.25 seconds, and whether the clip still plays then.
    [InlineData(WrapMode.Once, 1f, 0f, 5f, 10f, 10f, 10f, false)]
    [InlineData(WrapMode.Loop, 1f, 0f, 5f, 0f, 5f, 2.5f, true)]
    [InlineData(WrapMode.PingPong, 1f, 0f, 5f, 10f, 5f, 2.5f, true)]
    [InlineData(WrapMode.ClampForever, 1f, 0f, 5f, 10f, 10f, 10f, true)]
    [InlineData(WrapMode.Once, -1f, 1f, 5f, 0f, 0f, 0f, false)]
    [InlineData(WrapMode.Loop, -1f, 0f, 5f, 0f, 5f, 7.5f, true)]
    [InlineData(WrapMode.Once, 0f, 0.3f, 3f, 3f, 3f, 3f, true)]
    public void WrapModeDecidesWhatHappensAtTheEndOfAClip(
        WrapMode mode,
        float speed,
        float start,
        float half,
        float one,
        float oneAndHalf,
        float late,
        bool plays
    )
    {
        ClipPlayer player = Player(Ramp(mode: mode));
        player["ramp"]!.Speed = speed;
        player["ramp"]!.Time = start;
        Assert.True(player.Play("ramp"));
        Run(0.2f); // The first frame shows the first pose, however long it took.
        Assert.Equal(start * 10f, X, 1e-4f);
        var found = new List<float>();
        for (int i = 1; i <= 9; i++)
        {
            Run(0.25f);
            if (i is 2 or 4 or 6 or 9)
                found.Add(X);
        }
        Assert.All(found.Zip([half, one, oneAndHalf, late]), static pair => Assert.Equal(pair.Second, pair.First, 1e-3f));
        Assert.Equal(plays, player.IsPlaying);
        if (!plays)
            Assert.Equal(0f, player["ramp"]!.Time);
    }

    [Fact]
    public void StopResetsTheTimeAndKeepsThePose()
    {
        ClipPlayer player = Player(Ramp(), Ramp("other"));
        player.Play("ramp");
        Run(0f);
        Run(0.3f);
        Assert.Equal(0.3f, player["ramp"]!.NormalizedTime, 1e-5f);
        player.Enabled = false;
        Run(0.3f);
        player.Enabled = true;
        Run(0.1f);
        Assert.Equal(4f, X, 1e-4f);
        player.Play("other");
        Assert.False(player.IsPlayingClip("ramp"));
        Run(0f);
        Run(0.2f);
        player.Rewind();
        Run(0.1f);
        Assert.Equal(1f, X, 1e-4f);
        player.Stop();
        Run(0.1f);
        Assert.Equal(1f, MathF.Round(X, 4));
        Assert.Equal(0f, player["other"]!.Time);
        Assert.False(player.IsPlaying);
        Assert.False(player.Play("missing"));
    }

    [Fact]
    public void SampleAppliesAClipToAnInactiveObject()
    {
        ClipPlayer player = Player(Ramp());
        _target.SetActive(false);
        _target.Transform.LocalPosition = new Vector3(50f, 1f, 0f);
        ClipState state = player["ramp"]!;
        state.Time = 0.25f;
        state.Enabled = true;
        state.Weight = 1f;
        player.Sample();
        state.Enabled = false;
        Assert.Equal(new Vector3(2.5f, 1f, 0f), _target.Transform.LocalPosition);
    }

    [Fact]
    public void EnabledClipsBlendByWeight()
    {
        AnimationClip Turned(string name, float degrees)
        {
            var clip = new AnimationClip(name) { WrapMode = WrapMode.Loop };
            clip.SetCurve("", typeof(Transform), "localEulerAngles.y", AnimationCurve.Linear((0f, degrees), (1f, degrees)));
            clip.SetCurve("", typeof(Transform), "localPosition.x", AnimationCurve.Linear((0f, degrees), (1f, degrees)));
            return clip;
        }
        ClipPlayer player = Player(Turned("a", 350f), Turned("b", 20f));
        foreach (ClipState state in player.States)
            state.Enabled = true;
        player["a"]!.Weight = 2f;
        Run(0.1f);
        Assert.Equal(240f, X, 1e-3f);
        // 350° and 20° are blended the shorter way round, through 0°.
        Assert.Equal(0f, Maths.DeltaAngle(0f, _target.Transform.LocalEulerAngles.Y), 1e-2f);
    }

    [Fact]
    public void ClipEventsCallMethodsByNameInOrder()
    {
        var clip = new AnimationClip("events") { WrapMode = WrapMode.Loop };
        clip.AddEvent(new ClipEvent(1f, "Count", 3));
        clip.AddEvent(new ClipEvent(0f, "Plain"));
        clip.AddEvent(new ClipEvent(0.5f, "Say", "half"));
        clip.AddEvent(new ClipEvent(0.75f, "Take", _target));
        ClipPlayer player = Player(clip);
        player.Play("events");
        // Receivers may be added after the clip has started.
        var heard = _target.AddComponent<Listener>().Received;
        Run(0.2f);
        Assert.Equal(["plain"], heard);
        Run(0.3f);
        Run(0.2f);
        Assert.Equal(["plain", "half"], heard);
        // The second frame passes the end, so the clip starts again.
        Run(0.3f);
        Run(0.3f);
        Assert.Equal(["plain", "half", "thing", "step 3", "plain"], heard);
        heard.Clear();
        player["events"]!.Speed = -1f;
        Run(0.3f);
        Run(0.3f);
        Assert.Equal(["plain", "step 3", "thing"], heard);

        clip.AddEvent(new ClipEvent(0.3f, "Nobody"));
        Run(0.3f);
        ExpectError("Nobody");
    }

    [Fact]
    public void EventAtTheEndCanPlayTheNextClip()
    {
        AnimationClip first = Ramp("first");
        AnimationClip next = Ramp("next");
        first.AddEvent(new ClipEvent(1f, nameof(Listener.Next)));
        ClipPlayer player = Player(first, next);
        _target.AddComponent<Listener>();
        player.Play("first");
        Run(0f);
        for (int i = 0; i < 4; i++)
            Run(0.3f);
        Assert.True(player.IsPlayingClip("next"));
        Assert.Equal(10f, X);
        Run(0.3f);
        Assert.Equal(0f, X);
        Run(0.3f);
        Assert.Equal(3f, X, 1e-4f);
    }

    [Fact]
    public void ClipPlaysWheneverItsObjectIsActivated()
    {
        _target.SetActive(false);
        var player = _target.AddComponent<ClipPlayer>();
        player.Clip = Ramp();
        _target.SetActive(true);
        for (int i = 0; i < 5; i++)
            Run(0.3f);
        Assert.Equal((10f, false), (X, player.IsPlaying));
        _target.SetActive(false);
        _target.SetActive(true);
        Run(0.1f);
        Assert.Equal((0f, true), (X, player.IsPlaying));
    }

    [Fact]
    public void ClipBuilderCombinesAnimationsAndMethodCallsInOneClip()
    {
        UiRect panel = _target.AddComponent<UiRect>();
        UiRect badge = new SceneObject("badge").AddComponent<UiRect>();
        badge.SetParent(panel, keepWorldPlace: false);
        badge.AnchoredPosition = new Vector2(5f, 6f);
        var group = _target.AddComponent<CanvasGroup>();
        var listener = _target.AddComponent<Listener>();
        AnimationClip clip = new ClipBuilder("open", panel)
            .Fade(panel, 0f, 1f, 0.2f, Ease.Linear)
            .At(0.1f)
            .Slide(badge, new Vector2(-100f, 0f), default, 0.4f, Ease.OutBounce)
            .At(0.5f)
            .Call(listener.Count, 4)
            .At(1f)
            .Fade(panel, 1f, 0f, 1f, Ease.InOutQuad)
            .Slide(badge, default, new Vector2(0f, 50f), 0.5f, Ease.Linear)
            .At(2f)
            .Call<Listener>(static l => l.Next);

        Assert.Equal(2f, clip.Length);
        Assert.Equal([("Count", 0.5f), ("Next", 2f)], clip.Events.Select(static due => (due.Method, due.Time)));
        (float Time, float Alpha, Vector2 Place)[] cases =
        [
            (0f, 0f, new Vector2(-95f, 6f)),
            (0.1f, 0.5f, new Vector2(-95f, 6f)),
            (0.3f, 1f, new Vector2(-95f + 100f * Ease.OutBounce.Evaluate(0.5f), 6f)),
            (0.9f, 1f, new Vector2(5f, 6f)),
            (1.25f, 0.875f, new Vector2(5f, 31f)),
            (2f, 0f, new Vector2(5f, 56f)),
        ];
        foreach ((float time, float alpha, Vector2 place) in cases)
        {
            clip.Sample(_target, time);
            Assert.Equal(alpha, group.Alpha, 1e-3f);
            Assert.True((badge.AnchoredPosition - place).Length < 0.05f, $"at {time} s: {badge.AnchoredPosition} instead of {place}");
        }
        Assert.Throws<ArgumentException>(() => new ClipBuilder("wrong", badge).Fade(panel, 0f, 1f, 1f));
        Assert.Throws<ArgumentException>(() => new ClipBuilder("wrong", badge).Call(listener.Next));
    }

    [Fact]
    public void EveryEaseRunsFromZeroToOneAndConvertsToACurve()
    {
        foreach (Ease ease in Enum.GetValues<Ease>())
        {
            var curve = new AnimationCurve();
            ease.AddTo(curve, 1f, 2f, 10f, 20f);
            Assert.Equal(0f, ease.Evaluate(0f), 1e-5f);
            Assert.Equal(1f, ease.Evaluate(1f), 1e-5f);
            for (float t = 0f; t <= 1f; t += 0.01f)
            {
                float error = MathF.Abs(10f + ease.Evaluate(t) * 10f - curve.Evaluate(1f + t * 2f));
                Assert.True(error < 0.1f, $"{ease} is off by {error} at {t}");
            }
        }
    }

    [Fact]
    public void ClipsSurviveStorageAndCloning()
    {
        AnimationClip clip = Ramp();
        clip.AddEvent(new ClipEvent(0.5f, "Say", "stored"));
        ClipPlayer player = Player(clip);
        player.Clip = clip;
        player._clips.Add(clip);
        SceneObject copy = EngineObject.Clone(_target);
        copy.AddComponent<Listener>();
        copy.GetComponent<ClipPlayer>()!.Play();
        Run(0f);
        Run(0.3f);
        Run(0.3f);
        Assert.Equal(6f, copy.Transform.LocalPosition.X, 1e-4f);
        Assert.Equal(0f, X);

        var writer = new BundleWriter("clips");
        writer.Add("ramp", clip);
        AnimationClip loaded = ContentBundle.Open(writer.Write())!.Load<AnimationClip>("ramp")!;
        loaded.Sample(_target, 0.3f);
        Assert.Equal(3f, X, 1e-4f);
        Assert.Equal(("Say", "stored"), (loaded.Events[0].Method, loaded.Events[0].Argument));
    }

    [Fact]
    public void RunningClipsAllocateNothing()
    {
        ClipPlayer player = Player(Ramp(mode: WrapMode.Loop));
        player.Play("ramp");
        StepFrames(100);
        Thread.Sleep(100);
        StepFrames(20);
        Assert.Equal(0, Allocations.Of(() => StepFrames(50)));
    }
}
