/*
 * Checks a limited store of recorded frames that can be stepped back through, first with plain
 * counters and then with cameras, clip players, animators and particle systems as its contents. A
 * frame is built by TryWriteUserData, optional extra values on the rewinder's Writer, and
 * WriteData. To go back, TryRewind selects a frame and TryReadUserData hands its data to the
 * registered objects. Record and Read wrap these two sequences for the counter tests. The last
 * test covers keyframe conversion alone and needs no rewinder.
 */
using Zorvik.Serialization;

namespace Zorvik.Tests.Core;

public sealed class RewinderTests : EngineTest
{
    private sealed class Counter(int start) : IRewinderUserData
    {
        public int Value = start;
        /// <summary>
        /// Makes reading fail without consuming any bytes, as an object that no longer exists
        /// would.
        /// </summary>
        public bool IsGone;
        public readonly List<string> Calls = [];

        public int GetRewindDataSize() => sizeof(int);

        public bool TryWriteRewindData(SerializationWriter writer)
        {
            // Stores the value before raising it, so the nth frame, counted from 0, holds start +
            // n.
            writer.Write(Value++);
            return true;
        }

        public bool TryReadRewindData(SerializationReader reader, float timeOffset)
        {
            if (IsGone)
                return false;
            Value = reader.ReadInt32();
            return true;
        }

        public void StartRewinding() => Calls.Add("start");

        public void StopRewinding() => Calls.Add("stop");

        public void DestroyRewindData() { }
    }

    /// <summary>Records frames that contain their number.</summary>
    private static void Record(Rewinder rewinder, int from, int count)
    {
        for (int i = from; i < from + count; i++)
        {
            // The order fixes the layout of a frame: user data first, then the frame number. Read
            // has to follow the same order, and WriteData must come last because it completes the
            // frame.
            rewinder.TryWriteUserData();
            rewinder.Writer.Write(i);
            rewinder.WriteData();
        }
    }

    private static int Read(Rewinder rewinder)
    {
        // Reading the user data first moves the reader past it, so that the next integer is the
        // frame number.
        rewinder.TryReadUserData(0f);
        return rewinder.Reader.ReadInt32();
    }

    [Fact]
    public void RewinderRestoresAFrameAndContinuesRecordingFromIt()
    {
        var first = new Counter(0);
        var second = new Counter(5000);
        // Each frame needs room for three integers: one for each counter and one for the number
        // that Record appends.
        using var rewinder = new Rewinder(3 * sizeof(int), 700, [first, second]);
        Assert.False(rewinder.TryGetCurrentFrameIndex(0.5f, out int index));
        Record(rewinder, 0, 1000);

        // One of the 700 buffers is always free: frames 301 to 999 are left.
        rewinder.StartRewinding();
        Assert.True(rewinder.TryGetCurrentFrameIndex(0.5f, out index));
        // The 699 frames left have the indices 0 to 698, and half of 698 is 349. That index holds
        // frame 301 + 349 = 650, and its offset from the newest frame is 349 - 698 = -349.
        Assert.Equal(349, index);
        Assert.True(rewinder.TryRewind(index, out int offset));
        Assert.Equal(-349, offset);
        Assert.Equal(650, Read(rewinder));
        Assert.Equal(650, first.Value);
        Assert.Equal(5650, second.Value);
        // Rewinding to the frame that is already selected reports false.
        Assert.False(rewinder.TryRewind(index, out _));

        // An offset counts from the selected frame and is cut to the recorded range. From index
        // 349 only 349 steps back are possible, so -1000 becomes -349 and selects frame 301.
        offset = -1000;
        Assert.True(rewinder.TryRewind(ref offset));
        first.IsGone = true;
        Assert.Equal(-349, offset);
        Assert.Equal(301, Read(rewinder));
        // The first counter refused to read and keeps 650. The second counter and the frame number
        // still come out right, so an object that skips its data must not shift the data behind
        // it.
        Assert.Equal(650, first.Value);
        Assert.Equal(5301, second.Value);
        // At the oldest frame there is nothing further back: the offset becomes 0, yet the call
        // still returns true.
        offset = -5;
        Assert.True(rewinder.TryRewind(ref offset));
        Assert.Equal(0, offset);
        // Moves from index 0 to index 100, which holds frame 401. Recording continues from there.
        offset = 100;
        rewinder.TryRewind(ref offset);
        rewinder.StopRewinding();
        Assert.Equal(["start", "stop"], first.Calls);

        Record(rewinder, 7, 1);
        // Frames 301 to 401 are kept as indices 0 to 100 and the later ones are dropped, so the
        // new frame gets index 101. The position 2f lies past the end and yields the newest frame.
        Assert.True(rewinder.TryGetCurrentFrameIndex(2f, out index));
        Assert.Equal(101, index);
        offset = -1;
        rewinder.TryRewind(ref offset);
        Assert.Equal(401, Read(rewinder));
    }

    [Fact]
    public void AddingUserDataClearsTheRecordedRewindFrames()
    {
        using var rewinder = new Rewinder(sizeof(int), 10, []);
        Record(rewinder, 0, 5);
        var counter = new Counter(40);
        Assert.True(rewinder.TryAddUserData(counter));
        Assert.False(rewinder.TryAddUserData(counter));
        Assert.False(rewinder.TryGetCurrentFrameIndex(1f, out _));
        // Ten buffers keep nine frames, here 16 to 24. One step back from the newest is frame 23,
        // the 19th one recorded with the counter, which gives 40 + 18 = 58.
        Record(rewinder, 5, 20);
        int offset = -1;
        rewinder.TryRewind(ref offset);
        // Read has to stay first in the tuple, because it is what sets counter.Value.
        Assert.Equal((23, 58), (Read(rewinder), counter.Value));
    }

    [Fact]
    public void RecordedCameraViewIsRestoredOnAnotherCamera()
    {
        Camera source = new SceneObject("source").AddComponent<Camera>();
        Camera target = new SceneObject("target").AddComponent<Camera>();
        var recorder = new CameraRewindUserData(source, target);
        using var rewinder = new Rewinder(recorder.GetRewindDataSize(), 10, [recorder]);
        source.FieldOfView = 40f;
        source.Transform.LocalPosition = new Vector3(1f, 2f, 3f);
        rewinder.TryWriteUserData();
        rewinder.WriteData();
        source.FieldOfView = 70f;
        // The second frame is recorded without a living source, which must not throw or spoil the
        // first frame.
        EngineObject.DestroyNow(source);
        rewinder.TryWriteUserData();
        rewinder.WriteData();

        rewinder.TryRewind(0, out _);
        rewinder.TryReadUserData(0f);
        Assert.Equal(40f, target.FieldOfView);
        Assert.Equal(new Vector3(1f, 2f, 3f), target.Transform.LocalPosition);
        EngineObject.DestroyNow(target);
        rewinder.TryRewind(1, out _);
        // Reading still succeeds when the target camera is destroyed as well.
        Assert.True(rewinder.TryReadUserData(0f));
    }

    [Fact]
    public void ClipsAnimatorsAndParticlesAreRewoundTogether()
    {
        var thing = new SceneObject("thing");
        ClipPlayer player = thing.AddComponent<ClipPlayer>();
        var clip = new AnimationClip("turn") { WrapMode = WrapMode.Loop };
        clip.SetCurve("", typeof(Transform), "localPosition.x", AnimationCurve.Linear((0f, 0f), (10f, 10f)));
        player.AddClip(clip, "turn");
        player.Play("turn");
        player["turn"]!.Speed = 2f;
        Animator resting = thing.AddComponent<Animator>();
        Animator playing = new SceneObject("other").AddComponent<Animator>();
        resting.Enabled = false;
        ParticleSystem smoke = new SceneObject("smoke").AddComponent<ParticleSystem>();
        smoke.MaxParticles = 50;
        smoke.Play();

        ClipPlayer empty = new SceneObject("empty").AddComponent<ClipPlayer>();
        // The null entry and the player without clips yield no user data, so a single item
        // remains.
        AnimationRewindUserData clips = Assert.Single(AnimationRewindUserData.Create([player, null, empty]));
        Assert.True(ParticleSystemRewindUserData.TryCreate(smoke, false, false, out ParticleSystemRewindUserData? particles));
        Assert.Equal((9, 4410), (clips.GetRewindDataSize(), particles.GetRewindDataSize()));
        IRewinderUserData[] all = [clips, .. AnimatorRewindUserData.Create([resting, playing]), particles];
        using var rewinder = new Rewinder(all.Sum(one => one.GetRewindDataSize()), 100, all);

        var seen = new List<(float Time, Particle[] Particles)>();
        // All 60 frames fit into the 100 buffers, so none is overwritten and index 30 in the
        // rewinder matches seen[30].
        for (int i = 0; i < 60; i++)
        {
            GameLoop.Step();
            var living = new Particle[50];
            seen.Add((player["turn"]!.Time, living[..smoke.GetParticles(living)]));
            rewinder.TryWriteUserData();
            rewinder.WriteData();
        }
        // Without living particles in this frame, the later comparison would pass on two empty
        // arrays.
        Assert.NotEmpty(seen[30].Particles);

        rewinder.StartRewinding();
        rewinder.TryRewind(30, out _);
        rewinder.TryReadUserData(0f);
        // The game loop keeps running while rewinding, but neither the particles nor the clip time
        // may move away from the restored frame.
        StepFrames(3);
        var back = new Particle[50];
        Assert.Equal(seen[30].Particles, back[..smoke.GetParticles(back)]);
        Assert.Equal(seen[30].Time, player["turn"]!.Time);
        Assert.False(playing.Enabled);

        rewinder.StopRewinding();
        // Stopping brings back the state from before the rewind. The animator that was disabled
        // from the start must stay disabled.
        Assert.Equal(2f, player["turn"]!.Speed);
        Assert.True(playing.Enabled);
        Assert.False(resting.Enabled);
        Assert.True(smoke.IsPlaying);
    }

    [Fact]
    public void AnimationCurveIsRestoredFromStoredKeyframes()
    {
        var curve = new AnimationCurve(new Keyframe(0f, 1f, 2f, 3f) { TangentMode = 5 }, new Keyframe(2f, 4f, float.NaN, 0f));
        // The list starts with a stale key, which extraction has to replace. The null curve below
        // has to be created by the call.
        List<SerializableKeyframe> keys = [new()];
        SerializableKeyframe.ExtractFromAnimationCurve(curve, ref keys);
        AnimationCurve copy = null!;
        SerializableKeyframe.ApplyToAnimationCurve(ref copy, keys);
        Assert.Equal(curve.Keys.ToArray(), copy.Keys.ToArray());
        Assert.True(keys[0].Equals(new SerializableKeyframe(curve[0])));
        // The second keyframe has a NaN tangent, and Equals reports such a key as different even
        // from a key made of the same values.
        Assert.False(keys[1].Equals(new SerializableKeyframe(curve[1])));
    }
}
