/*
 * Checks where a reflective floor places its mirrored image, which cameras get one and what is
 * cleaned up afterwards. The constructor applies a quality profile and builds the floor, anew for
 * each test. Tests then add cameras with AddEye, step some frames so that the reflection is
 * rendered, and look up the mirror cameras by name with Mirrors.
 */
using Zorvik.Assets.Startup;
using Zorvik.Graphics;
using Zorvik.Rendering;
using GraphicsHelper = Zorvik.Graphics.GraphicsHelper;

namespace Zorvik.Tests.Render;

/// <summary>A polished floor and the cameras that look at it.</summary>
public sealed class PlanarReflectionTests : EngineTest
{
    private readonly Material _polished = new(Shader.Find(GameShaders.MirrorFloor)!);
    private readonly PlanarReflection _mirror;
    private readonly MeshRenderer _floor;

    public PlanarReflectionTests()
    {
        QualityProfiles.AddManager(new SceneObject("Quality"), GraphicsQualityMode.High);
        QualityProfiles.Apply(new SceneObject("Level"));
        var floor = new SceneObject("Floor", typeof(MeshFilter), typeof(MeshRenderer));
        // A height other than 0 reveals a reflection that is wrongly taken about the origin.
        floor.Transform.Position = new Vector3(0f, 2f, 0f);
        floor.GetComponent<MeshFilter>()!.SharedMesh = Shapes.Plane(40f, 40f);
        _floor = floor.GetComponent<MeshRenderer>()!;
        _floor.SharedMaterial = _polished;
        _mirror = floor.AddComponent<PlanarReflection>();
        // Without an offset the mirror plane is exactly the floor, so points on it can be compared
        // without a shift.
        _mirror.ClipPlaneOffset = 0f;
    }

    [Fact]
    public void PlanarReflectionShowsObjectsUpsideDown()
    {
        Camera eye = AddEye(new Vector3(3f, 6f, -8f));
        StepFrames(3);
        Camera mirrored = Assert.Single(Mirrors());
        // A point on the floor is at the same position in the camera's image and in the reflection.
        var foot = new Vector3(1f, 2f, 1f);
        // The matrix yields homogeneous coordinates. Dividing by W turns them into the viewport
        // position that the eye camera reports.
        Vector4 seen = _polished.GetMatrix("_ProjectorMatrix") * new Vector4(foot.X, foot.Y, foot.Z, 1f);
        Vector3 there = mirrored.WorldToViewportPoint(foot);
        Vector3 here = eye.WorldToViewportPoint(foot);
        Assert.Equal((here.X, here.Y), (seen.X / seen.W, seen.Y / seen.W), Close);
        Assert.Equal((here.X, here.Y), (there.X, there.Y), Close);
        // A point one metre above the floor appears one metre below the floor in the reflection.
        Vector3 head = mirrored.WorldToViewportPoint(foot + Vector3.Up);
        Vector3 below = eye.WorldToViewportPoint(foot - Vector3.Up);
        Assert.Equal((below.X, below.Y), (head.X, head.Y), Close);
        // A mirrored view reverses the winding of triangles, so culling is inverted while it
        // renders. Left on, any of these three global states would spoil the normal image.
        Assert.False(PlanarReflection.InsideRendering || Shader.GlobalKeywords["REFLECTION_ON"] || Drawing.InvertCulling);

        static bool Close((float X, float Y) one, (float X, float Y) other) =>
            MathF.Abs(one.X - other.X) + MathF.Abs(one.Y - other.Y) < 0.001f;
    }

    [Fact]
    public void PlanarReflectionIsDrawnForCamerasButNotForProbes()
    {
        // This flag is global. While it is set, the camera counts as part of a reflection
        // rendering and gets no mirror.
        GraphicsHelper.InsideReflectionRendering = true;
        AddEye(new Vector3(0f, 5f, -6f));
        StepFrames(2);
        Assert.Empty(Mirrors());
        GraphicsHelper.InsideReflectionRendering = false;
        AddEye(new Vector3(0f, 9f, 6f));
        StepFrames(2);
        // The first eye was refused before but is served now too, so there is one mirror for each
        // eye.
        Assert.Equal(2, Mirrors().Length);
        _mirror.Enabled = false;
        // No frame is stepped here: disabling the component must remove its cameras at once.
        Assert.Empty(Mirrors());
    }

    private static Camera AddEye(Vector3 place)
    {
        var holder = new SceneObject("Eye", typeof(Camera), typeof(ZorvikCamera)) { Tag = Camera.MainTag };
        holder.Transform.Position = place;
        // Aims at the centre of the floor, which is at height 2.
        holder.Transform.LookAt(Vector3.Up * 2f);
        return holder.GetComponent<Camera>()!;
    }

    /// <summary>
    /// Includes inactive cameras, so a mirror that was merely switched off would still be counted.
    /// </summary>
    private static Camera[] Mirrors() =>
        [
            .. Scenes
                .FindComponents<Camera>(includeInactive: true)
                .Where(static camera => camera.Name.StartsWith("Mirror Reflection", StringComparison.Ordinal)),
        ];
}
