/*
 * Builds content for two circuits, restarts the game loop on it, and loads each circuit seven
 * times. A pass loads the scene, steps frames until the track is deformed, and unloads the scene
 * again so that the next pass starts without it. The last pass also times rebuilding the blocks
 * while its track is still there.
 */
using System.Diagnostics;
using Zorvik.Assets;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Benchmarks.Tracks;

/// <summary>Measures the processor time for loading a circuit.</summary>
public sealed class LoadingCircuits : IMeasurement
{
    private const int Times = 7;

    public IEnumerable<Figure> Measure()
    {
        GameLoop.Stop();
        AssetsBuilder.Build(
            Path.Combine(AppContext.BaseDirectory, "content"),
            [typeof(Larkmoor), typeof(HollowSound), typeof(CoreSettings)]
        );
        GameLoop.Start(new GameOptions());
        Downloaded.Open();
        StaticConstructorAttribute.Initialize();
        foreach (string circuit in new[] { "Larkmoor", "HollowSound" })
        {
            var taken = new double[Times];
            double built = 0.0;
            for (int i = 0; i < Times; i++)
            {
                // This counts the processor time of all threads in the process, so background work
                // is included and waiting is not.
                TimeSpan start = Environment.CpuUsage.TotalTime;
                Scenes.Load(circuit, additive: true);
                while (!CurrentTrack.Deformed)
                    GameLoop.Step();
                taken[i] = (Environment.CpuUsage.TotalTime - start).TotalMilliseconds;
                if (i == Times - 1)
                    built = Measuring.Milliseconds(BuildAgain);
                Scene scene = CurrentTrack.SceneObject!.Scene;
                Scenes.Unload(scene);
                GameLoop.Step();
                GameLoop.Step();
            }
            yield return new Figure($"{circuit} loaded for the first time: processor time", taken[0], "ms");
            // Leaves out the first load and takes the lower median of the other six: the index is
            // 7 / 2 - 1 = 2, the third smallest.
            yield return new Figure($"{circuit} loaded again: processor time", taken.Skip(1).Order().ElementAt(Times / 2 - 1), "ms");
            yield return new Figure($"{circuit}: blocks and their light only", built, "ms");
        }
    }

    /// <summary>Builds the track again, without reading the scene.</summary>
    private static void BuildAgain()
    {
        // Needs a loaded track, so it must be called before the scene is unloaded.
        Track track = Track.Current!;
        foreach (Block block in track.Blocks)
            block.Create(editor: false);
        track.SceneObject!.GetComponent<TrackShadowProbes>()!.Read(track);
    }
}
