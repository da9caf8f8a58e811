/*
 * Checks how shade along a road is packed, read back and shown on cars. The constructor builds a
 * track of one block, whose first arc sizes the probe grid that Measure fills with a given light
 * per probe. Two tests read that grid directly. The others put bytes on the track's object before
 * StepFrames, because the track picks them up while frames run.
 */
using System.IO.Compression;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

/// <summary>A straight road along z, 64 m long, with measured light.</summary>
public sealed class ShadowProbeTests : GameTest
{
    private const int Sun = 5;

    private readonly SceneObject _holder = new("track");
    private readonly TrackNetwork.Track _track;

    public ShadowProbeTests()
    {
        _track = _holder.AddComponent<TrackComponent>().Instance!;
        _track.BlockFactory.AddBlock(1);
    }

    private RoadArc Arc => _track.RoadGraph.Arcs[0];

    [Theory]
    [InlineData(0.07f, 0), InlineData(0.078f, 1), InlineData(0.49f, 1), InlineData(0.5f, 2), InlineData(0.833f, 3), InlineData(1.2f, 3)]
    public void LightIntensityIsStoredInFourSteps(float intensity, int code)
    {
        ShadowProbes grid = Measure(static _ => 0f);
        grid.SetIntensity(7, intensity, Sun);
        Assert.Equal(code / 3f, grid.GetIntensity(7, Sun));
        // Values lie probe by probe, one per sun, in two bits each and four to a byte. With place
        // % 4 equal to 1, code 2 is stored as 2 << 2 = 8. Comparing the whole byte also shows that
        // its other three values stay 0.
        int place = Sun + 7 * ShadowProbes.ShadowCount;
        Assert.Equal(code << (2 * (place % 4)), grid.Probes![place / 4]);
        Assert.Equal(0f, grid.GetIntensity(7, Sun + 1));
    }

    [Fact]
    public void ShadeChangesSmoothlyFromProbeToProbe()
    {
        // Probes are dark, medium and bright in turn, so that a wrong neighbour would be noticed.
        ShadowProbes grid = Measure(probe => probe % 3 * 0.5f);
        Vector3[] places = grid.ComputeProbePositions(Arc, Vector3.Zero);
        for (int i = 0; i < places.Length; i++)
        {
            Assert.True(grid.GetIntensity(places[i], out float exact));
            Assert.Equal(grid.GetIntensity(i), exact, 1e-3f);
        }
        // Steps of 1 cm cover 4 m in each direction. Stored levels are at least 1/3 apart, so a
        // jump between levels would break the limit of 0.012.
        foreach (Vector3 step in new Vector3[] { new(0.01f, 0f, 0f), new(0f, 0f, 0.01f) })
        {
            Vector3 at = new(0.3f, 0f, 2.2f);
            grid.GetIntensity(at, out float last);
            for (int i = 0; i < 400; i++)
            {
                grid.GetIntensity(at += step, out float next);
                Assert.InRange(MathF.Abs(next - last), 0f, 0.012f);
                last = next;
            }
        }
    }

    /// <summary>Each car shows the shade at its own position, although the cars share a material.</summary>
    [Fact]
    public void EachCarShowsTheShadeAtItsPosition()
    {
        ShadowProbes grid = Measure(static _ => 0f);
        // First probe of the second half of the rows. Rows follow the road, so the car at 5 m
        // stands in the dark half and the one at 60 m in the bright half.
        int half = grid.GridWidth * (grid.GridHeight / 2);
        for (int probe = half; probe < grid.GridWidth * grid.GridHeight; probe++)
        {
            for (int sun = 0; sun < ShadowProbes.ShadowCount; sun++)
                grid.SetIntensity(probe, 1f, sun);
        }
        Store(grid.Probes!);
        var paint = new Material(Shader.Find(Graphics.GameShaders.CarWheel)!);
        (ShadowProbesReceiver dark, MeshRenderer darkBody) = AddCar(5f);
        (ShadowProbesReceiver bright, MeshRenderer brightBody) = AddCar(60f);
        StepFrames(4);
        Assert.Equal(new Vector4(0f, 0.8f, 1f, 1f), dark.CurrentShadowParam);
        Assert.Equal(Vector4.One, bright.CurrentShadowParam);
        Assert.Equal((0f, 1f), (Shown(darkBody), Shown(brightBody)));

        // While the game is paused, a moved car keeps its old shade. The new one appears once
        // frames run after the resume.
        PauseManager.Instance.PauseGame();
        dark.Transform.Position = bright.Transform.Position;
        StepFrames(2);
        Assert.Equal(0f, Shown(darkBody));
        PauseManager.Instance.ResumeGame();
        StepFrames(2);
        Assert.Equal(1f, Shown(darkBody));

        (ShadowProbesReceiver, MeshRenderer) AddCar(float along)
        {
            var car = new SceneObject("car", typeof(MeshRenderer));
            car.Transform.Position = new Vector3(0f, 0.5f, along);
            car.GetComponent<MeshRenderer>()!.SharedMaterial = paint;
            var receiver = car.AddComponent<ShadowProbesReceiver>();
            receiver._enabled = true;
            receiver.shadowFactor = 1f;
            return (receiver, car.GetComponent<MeshRenderer>()!);
        }

        // An empty block is read as 1, so a fully lit car passes with or without an override of
        // the shared material.
        static float Shown(Renderer body)
        {
            var block = new PropertyBlock();
            body.GetPropertyBlock(block);
            return block.IsEmpty ? 1f : block.GetColor("_shadow").R;
        }
    }

    [Theory]
    [InlineData(1), InlineData(-1), InlineData(null)]
    public void DamagedShadowProbesAreIgnored(int? more)
    {
        // The null case stores three bytes that are no zlib stream. The other cases unpack
        // properly but are one byte too long or too short for the grid.
        byte[] values = Measure(static _ => 1f).Probes!;
        if (more is null)
            _holder.AddComponent<TrackShadowProbes>().Probes = [1, 2, 3];
        else
            Store(new byte[values.Length + more.Value]);
        StepFrames(3);
        Assert.True(_track.Deformer.Deformed);
        Assert.Empty(_holder.GetComponent<TrackShadowProbes>()!.ShadowProbes);
        ExpectError("Shadow probes must be recomputed");
    }

    private ShadowProbes Measure(Func<int, float> light)
    {
        var grid = new ShadowProbes { ShadowIndex = Sun };
        grid.Create(Arc);
        // ProbeCount is a number of bytes here and is read after Create, which sizes the grid from
        // the arc.
        grid.Probes = new byte[grid.ProbeCount];
        for (int probe = 0; probe < grid.GridWidth * grid.GridHeight; probe++)
        {
            for (int sun = 0; sun < ShadowProbes.ShadowCount; sun++)
                grid.SetIntensity(probe, light(probe), sun);
        }
        return grid;
    }

    private void Store(byte[] values)
    {
        using var packed = new MemoryStream();
        // The inner using closes the zlib stream before ToArray, as the last data and the checksum
        // are written only then. ToArray still works on the MemoryStream that is closed with it.
        using (var zlib = new ZLibStream(packed, CompressionLevel.Fastest))
            zlib.Write(values);
        _holder.AddComponent<TrackShadowProbes>().Probes = packed.ToArray();
    }
}
