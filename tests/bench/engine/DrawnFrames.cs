using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Zorvik.Benchmarks;

/// <summary>Measures the duration and allocations of a frame with 2,000 renderers and 20 materials, without the drawing itself.</summary>
public sealed class DrawnFrames : IMeasurement
{
    private const int Renderers = 2000;
    private const int Materials = 20;
    private const int Meshes = 40;

    public IEnumerable<Figure> Measure()
    {
        Build();
        yield return new Figure("frame of 2,000 renderers, draws recorded", Measuring.Milliseconds(() => GameLoop.Step()), "ms");
        yield return new Figure("allocated by that frame", Measuring.AllocatedBytes(() => GameLoop.Step()), "bytes");
        GameLoop.Stop();

        try
        {
            GameLoop.Start(
                new GameOptions
                {
                    HasWindow = true,
                    Width = 320,
                    Height = 180,
                }
            );
        }
        catch (InvalidOperationException)
        {
            yield break;
        }
        // Drawing and clearing do nothing here, so that only the other OpenGL calls are measured.
        GraphicsDevice.Current = new GlDevice(
            GL.GetApi(name => name is "glDrawElements" or "glClear" ? Skipped : NativeWindow.FindFunction(name)),
            reportFaults: false
        );
        Build();
        yield return new Figure("the same sent to OpenGL, without drawing", Measuring.Milliseconds(Draw), "ms");
        yield return new Figure("allocated by that frame", Measuring.AllocatedBytes(Draw), "bytes");
        Daylight.Create();
        Camera.All[0].SceneObject.AddComponent<SunShadows>();
        yield return new Figure("the same with sun shadows", Measuring.Milliseconds(Draw), "ms");
        yield return new Figure("allocated by that frame", Measuring.AllocatedBytes(Draw), "bytes");
    }

    private static unsafe nint Skipped => (nint)(delegate* unmanaged<uint, int, uint, nint, void>)&Skip;

    [UnmanagedCallersOnly]
    private static void Skip(uint kind, int count, uint type, nint offset) { }

    /// <summary>Renders a frame but doesn't present it, because presenting is expensive without a graphics card.</summary>
    private static void Draw()
    {
        GraphicsDevice.Current.BeginFrame();
        for (int i = 0; i < Camera.All.Count; i++)
            Camera.All[i].Render();
    }

    private static void Build()
    {
        new SceneObject("Eye").AddComponent<Camera>();
        Mesh[] meshes = [.. Enumerable.Range(0, Meshes).Select(i => Shapes.Box(1f, 1f + i * 0.01f))];
        Material[] materials =
        [
            .. Enumerable.Range(0, Materials).Select(i => new Material(BuiltInShaders.Surface) { Color = new Color(i / 20f, 0.5f, 0.5f) }),
        ];
        for (int i = 0; i < Renderers; i++)
        {
            var thing = new SceneObject("Thing", typeof(MeshFilter), typeof(MeshRenderer));
            thing.Transform.Position = new Vector3(i % 40 - 20f, i / 40 % 10 - 5f, 40f + i / 400 * 30f);
            thing.GetComponent<MeshFilter>()!.SharedMesh = meshes[i % Meshes];
            thing.GetComponent<MeshRenderer>()!.SharedMaterial = materials[i % Materials];
        }
    }
}
