/*
 * Builds a track with random shadow probe values, puts twenty cars with six renderers each on it,
 * and times moving them and updating their shade. The probe data is sized from the road arcs,
 * filled, compressed and given to the track before the cars are created. Drive is the measured
 * step and advances a distance shared by all cars. A last check makes sure that the measured
 * updates had an effect.
 */
using System.IO.Compression;
using Zorvik.TrackNetwork;

namespace Zorvik.Benchmarks.Tracks;

/// <summary>Measures the shade on twenty cars. The light changes every few metres, so each car is updated in every frame.</summary>
public sealed class ShadeOnTwentyCars : IMeasurement
{
    private const int Cars = 20;
    private const int Blocks = 40;
    private const int Renderers = 6;
    private const float MetresPerFrame = 1.2f;

    private readonly List<ShadowProbesReceiver> _cars = [];
    private float _driven;

    public IEnumerable<Figure> Measure()
    {
        StaticConstructorAttribute.Initialize();
        var holder = new SceneObject("Track");
        Track track = holder.AddComponent<TrackComponent>().Instance!;
        track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
        track.BlockFactory.AddBlock(Blocks);
        int size = 0;
        foreach (RoadArc arc in track.RoadGraph.Arcs)
        {
            // This grid is created only to learn its probe count. The sum gives one byte for each
            // probe of the track.
            var grid = new ShadowProbes();
            grid.Create(arc);
            size += grid.ProbeCount;
        }
        byte[] values = new byte[size];
        // The fixed seed repeats the same shade on each run.
        new Random(1).NextBytes(values);
        using var packed = new MemoryStream();
        // The stream must be disposed before the bytes are taken, because it writes its last data
        // only then. ToArray still works although this also closes the memory stream.
        using (var zlib = new ZLibStream(packed, CompressionLevel.Fastest))
            zlib.Write(values);
        holder.AddComponent<TrackShadowProbes>().Probes = packed.ToArray();
        var paint = new Material(Shader.Find(Graphics.GameShaders.CarWheel)!);
        for (int i = 0; i < Cars; i++)
        {
            var car = new SceneObject($"Car {i}");
            for (int part = 0; part < Renderers; part++)
            {
                var seen = new SceneObject("Part", typeof(MeshRenderer));
                seen.Transform.SetParent(car.Transform);
                seen.GetComponent<MeshRenderer>()!.SharedMaterial = paint;
            }
            ShadowProbesReceiver receiver = car.AddComponent<ShadowProbesReceiver>();
            receiver._enabled = true;
            _cars.Add(receiver);
        }
        // Runs a few frames first, so that the first frames of the new components are not
        // measured.
        for (int i = 0; i < 5; i++)
            GameLoop.Step();
        yield return new Figure("Shade on twenty cars, a frame", Measuring.Milliseconds(Drive, 3000), "ms");
        yield return new Figure("allocated by that frame", Measuring.AllocatedBytes(Drive), "bytes");
        // One car with another value is enough to pass. The check follows the last figure, so it
        // runs only if the caller reads the sequence to its end.
        if (_cars.TrueForAll(static car => car.CurrentShadowParam == Vector4.One))
            throw new InvalidOperationException("No car is in the shade");
    }

    private void Drive()
    {
        _driven = (_driven + MetresPerFrame) % 2000f;
        for (int i = 0; i < Cars; i++)
        {
            // Even cars drive at x = -2 and odd ones at x = 2, 12 m apart along z. With _driven =
            // 100, car 3 is at (2, 0.5, 136).
            _cars[i].Transform.Position = new Vector3(i % 2 * 4f - 2f, 0.5f, _driven + i * 12f);
            _cars[i].UpdateShadowProbes();
        }
    }
}
