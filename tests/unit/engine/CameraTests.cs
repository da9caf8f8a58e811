/*
 * Checks what cameras draw, in which order and to which target, by reading the draws noted by the
 * recording graphics device. Tests place boxes with Put and cameras with Eye, step a frame and
 * compare material names through Drawn. The device holds the draws of the latest frame, so a test
 * can change a setting, step again and compare afresh. Hooks, command lists and overlays cover the
 * points where other code joins in a frame, and the last tests cover levels of detail and screen
 * coordinates.
 */
namespace Zorvik.Tests.Engine;

public class CameraTests : EngineTest
{
    private static RecordingDevice Device => (RecordingDevice)GraphicsDevice.Current;

    /// <summary>
    /// Without a camera this lists the whole frame in drawing order, including overlays, whose
    /// draws have no camera.
    /// </summary>
    private static IEnumerable<string> Drawn(Camera? camera = null) =>
        Device.Draws.Where(draw => camera is null || ReferenceEquals(draw.Camera, camera)).Select(draw => draw.Material.Name);

    private static Camera Eye(float depth = 0f)
    {
        var camera = new SceneObject($"Eye {depth}").AddComponent<Camera>();
        camera.Depth = depth;
        return camera;
    }

    /// <summary>
    /// The name goes to the material as well as the object, because Drawn identifies draws by their
    /// material.
    /// </summary>
    private static MeshRenderer Put(string name, Vector3 place, int queue = RenderQueue.Geometry)
    {
        var thing = new SceneObject(name, typeof(MeshFilter), typeof(MeshRenderer));
        thing.Transform.Position = place;
        thing.GetComponent<MeshFilter>()!.SharedMesh = Shapes.Box();
        var renderer = thing.GetComponent<MeshRenderer>()!;
        renderer.SharedMaterial = new Material(BuiltInShaders.Surface) { Name = name, Queue = queue };
        return renderer;
    }

    /// <summary>The sky is drawn before all opaque objects. These include the road overlays in queue 1998.</summary>
    [Fact]
    public void ObjectsAreDrawnByRenderQueueThenDistance()
    {
        // The objects are created out of order, so the result can't come from creation. The queue
        // counts first: the overlay at 8 units precedes the box at 6. Within the opaque queue the
        // nearest comes first, and within queue 3000 the farthest does, since transparent surfaces
        // blend over what lies behind them. The box behind the camera is left out.
        Put("glass near", Vector3.Forward * 5f, 3000);
        Put("far", Vector3.Forward * 200f);
        Put("glass far", Vector3.Forward * 50f, 3000);
        Put("near", Vector3.Forward * 6f);
        Put("sky", Vector3.Forward * 20f, 1000);
        Put("overlay", Vector3.Forward * 8f, 1998);
        Put("behind", Vector3.Back * 5f);
        Eye();
        StepFrames(1);
        Assert.Equal(["sky", "overlay", "near", "far", "glass far", "glass near"], Drawn());
    }

    /// <summary>Smoke fades near the ground, so the ground's depth must be drawn first.</summary>
    [Theory]
    [InlineData(1, false, false)]
    [InlineData(2, false, true)]
    [InlineData(3, false, true)]
    [InlineData(3, true, false)]
    public void DepthPassIsDrawnOnlyWhileSmokeIsVisible(int tier, bool isBehindTheEye, bool hasDepths)
    {
        QualitySettings.Tier = tier;
        Put("ground", Vector3.Forward * 6f);
        // The particle shader is what makes this object count as smoke. Tier 1 has no depth pass
        // even with smoke in view, and on tier 3 smoke behind the camera doesn't cause one.
        Put("smoke", isBehindTheEye ? Vector3.Back * 5f : Vector3.Forward * 5f, 3000).SharedMaterial!.Shader = BuiltInShaders.Particles;
        Eye();
        StepFrames(1);
        Assert.Equal(hasDepths, Device.Draws[0].Pass == "Depth");
    }

    [Fact]
    public void CullingMaskAndLayerDistancesHideObjects()
    {
        MeshRenderer grass = Put("grass", Vector3.Forward * 40f);
        MeshRenderer tower = Put("tower", Vector3.Forward * 60f);
        grass.SceneObject.Layer = 5;
        Camera camera = Eye();
        // The array has one distance per layer, and 0 means no limit. Grass on layer 5 at 40 units
        // exceeds its 30 and disappears, while the tower at 60 stays, as its layer has no limit.
        var distances = new float[32];
        distances[5] = 30f;
        camera.LayerDistances = distances;
        StepFrames(1);
        Assert.Equal(["tower"], Drawn());
        Assert.Equal((false, true), (grass.IsVisible, tower.IsVisible));

        camera.LayerDistances = new float[32];
        camera.CullingMask = 1 << 5;
        StepFrames(1);
        Assert.Equal(["grass"], Drawn());
        // IsVisible trails the drawing by one frame: the mask has already removed the tower from
        // this frame, but the flag falls in the next.
        Assert.True(tower.IsVisible);
        StepFrames(1);
        Assert.False(tower.IsVisible);
    }

    [Fact]
    public void CamerasDoNotDrawToTheScreenWhileItIsCovered()
    {
        Put("car", Vector3.Forward * 5f);
        Eye();
        Camera mirror = Eye(1f);
        mirror.TargetTexture = new RenderTexture(64, 64);
        // Covering the screen stops cameras that draw to it, but not those with a target texture,
        // so the one draw comes from the mirror. Once uncovered, both cameras draw the car.
        Camera.IsScreenCovered = true;
        StepFrames(1);
        Assert.Equal(["car"], Drawn());
        Assert.Equal(["car"], Drawn(mirror));
        Camera.IsScreenCovered = false;
        StepFrames(1);
        Assert.Equal(["car", "car"], Drawn());
    }

    /// <summary>
    /// One class serves both roles: on a camera's object it receives the three camera calls, and on
    /// a renderer's object the call before each draw. A hook without an action does nothing.
    /// </summary>
    private sealed class Hooks : Component, ICameraHooks, IDrawHook
    {
        public Action<Camera>? Cull;
        public Action<Camera>? Render;
        public Action<Camera>? After;
        public Action<Camera>? Draw;

        public void BeforeCull(Camera camera) => Cull?.Invoke(camera);

        public void BeforeRender(Camera camera) => Render?.Invoke(camera);

        public void AfterRender(Camera camera) => After?.Invoke(camera);

        public void BeforeDraw(Camera camera) => Draw?.Invoke(camera);
    }

    /// <summary>A camera's hook may render another camera, such as a mirror. The hook may also change its own camera's target.</summary>
    [Fact]
    public void CameraHookCanRenderAnotherCameraAndChangeTheTarget()
    {
        MeshRenderer car = Put("car", Vector3.Forward * 5f);
        MeshRenderer wheel = Put("wheel", Vector3.Forward * 6f);
        Camera main = Eye();
        Camera mirror = Eye();
        // A disabled camera isn't drawn with the frame, so the mirror's draw can come just from
        // the Render call in the hook below.
        mirror.Enabled = false;
        var mirrorTarget = new RenderTexture(64, 64, 16);
        mirror.TargetTexture = mirrorTarget;
        var buffer = new RenderTexture(200, 100, 24);
        var calls = new List<string>();

        var hooks = main.SceneObject.AddComponent<Hooks>();
        // Culling comes after this hook, so the wheel is already missing from this frame. The
        // mirror renders later and doesn't see it either.
        hooks.Cull = _ => wheel.Enabled = false;
        hooks.Render = camera =>
        {
            calls.Add("render");
            mirror.Render();
            camera.TargetTexture = buffer;
        };
        hooks.After = _ => calls.Add($"after {Camera.Current!.Name}");
        var carHook = car.SceneObject.AddComponent<Hooks>();
        carHook.Draw = camera =>
        {
            calls.Add($"car for {camera.Depth}");
            var block = new PropertyBlock();
            block.SetFloat("_fade", 0.25f);
            car.SetPropertyBlock(block);
        };
        StepFrames(1);

        // The nested render finishes before the main camera draws, hence two car calls between
        // "render" and "after". The hooks sit on the main camera's object, so the mirror adds no
        // such entries of its own.
        Assert.Equal(["render", "car for 0", "car for 0", "after Eye 0"], calls);
        // The target set in the hook already applies to the running frame, and the aspect follows
        // it: 200 by 100 gives 2.
        Assert.Equal([mirrorTarget, buffer], Device.Draws.Select(draw => draw.Target.Color));
        Assert.Equal(0.25f, Device.Draws[1].Block!.GetFloat("_fade"));
        Assert.Equal(2f, main.Aspect);
        // Current is set just while a camera renders, and the nested render must not leave it
        // behind.
        Assert.Null(Camera.Current);
    }

    [Fact]
    public void AfterOpaqueCommandsRunBeforeTransparentObjectsAreDrawn()
    {
        Put("solid", Vector3.Forward * 5f);
        Put("glass", Vector3.Forward * 4f, 3000);
        // The list copies what has been drawn so far into a temporary 32 by 32 texture, the way
        // glass gets an image of the scene behind it.
        var grab = new CommandList();
        grab.GetTemporary("_Grab", new RenderTextureDescription(32, 32));
        grab.Copy(ListTarget.Current, "_Grab", new Material(BuiltInShaders.Copy) { Name = "grab" });
        Camera camera = Eye();
        camera.AddCommandList(CameraPoint.AfterOpaque, grab);
        StepFrames(1);
        Assert.Equal(["solid", "grab", "glass"], Drawn());
        // The copy goes to the small texture, and the glass after it must land on the screen
        // again. The temporary texture is also published as a global, so that shaders can read it
        // by name.
        Assert.Equal((32, true), (Device.Draws[1].Target.Width, Device.Draws[2].Target.IsScreen));
        Assert.Same(Device.Draws[1].Target.Color, Shader.Globals.GetTexture("_Grab"));

        camera.RemoveCommandList(CameraPoint.AfterOpaque, grab);
        StepFrames(1);
        Assert.Equal(["solid", "glass"], Drawn());
    }

    [Fact]
    public void CamerasAndOverlaysAreDrawnByDepth()
    {
        Put("thing", Vector3.Forward * 5f);
        // A camera at OverlayDepth is drawn after the overlays, and those with less depth before
        // them. The cameras are created in another order, so the depth has to decide.
        Camera focus = Eye(DrawingStage.OverlayDepth);
        Camera hud = Eye(3f);
        Camera world = Eye(-1f);
        var overlay = new Overlay();
        DrawingStage.Add(overlay);
        StepFrames(1);
        Assert.Equal([world, hud, null, focus], Device.Draws.Select(draw => draw.Camera));
    }

    private sealed class Overlay : IOverlay
    {
        private readonly Material _material = new(BuiltInShaders.Unlit);

        public int Order => 0;

        public void Draw() => Drawing.DrawMesh(Drawing.Quad, Matrix4x4.Identity, _material);
    }

    [Fact]
    public void LodGroupPicksEnabledRenderersByDistance()
    {
        MeshRenderer fine = Put("fine", default);
        MeshRenderer coarse = Put("coarse", default);
        MeshRenderer off = Put("off", default);
        // The group must leave a disabled renderer off, even when its level is chosen.
        off.Enabled = false;
        var group = new SceneObject("Car").AddComponent<LodGroup>();
        // The thresholds are shares of the screen height that the object fills. At 2 units it
        // fills more than 0.3 and is fine, at 8 it lies between the two and is coarse, and at 60
        // it is below 0.05 and nothing is drawn.
        group.SetLods(new Lod(0.3f, fine, off), new Lod(0.05f, coarse));
        group.RecalculateBounds();
        Camera camera = Eye();
        foreach ((float distance, string expected) in new[] { (2f, "fine"), (8f, "coarse"), (60f, "") })
        {
            camera.Transform.Position = Vector3.Back * distance;
            StepFrames(1);
            Assert.Equal(expected, string.Join(" ", Drawn()));
        }
    }

    [Fact]
    public void ScreenPointsAndRaysMatchWorldPositions()
    {
        Camera camera = Eye();
        camera.Transform.SetPositionAndRotation(new Vector3(1f, 2f, 3f), Quaternion.Euler(10f, 30f, 0f));
        // The camera fills the right half of the screen, so its centre is at 0.75 of the width. A
        // point to the right of and below the view axis must lie beyond that centre and in the
        // lower half, with Y counted from the bottom.
        camera.Rect = new Rect(0.5f, 0f, 0.5f, 1f);
        Vector3 world = camera.Transform.TransformPoint(new Vector3(0.4f, -0.3f, 7f));
        Vector3 screen = camera.WorldToScreenPoint(world);
        // Z is the depth along the view axis, 7 here, and not the length of the line to the point.
        // ScreenToWorldPoint needs it to find the same point again.
        Assert.Equal(7f, screen.Z, 1e-3f);
        Assert.True(screen.X > Screen.Width * 0.75f && screen.Y < Screen.Height * 0.5f);
        Assert.True(Vector3.Distance(world, camera.ScreenToWorldPoint(screen)) < 1e-3f);
        Assert.True(Vector3.Angle(world - camera.Transform.Position, camera.ScreenPointToRay(screen).Direction) < 0.05f);
    }
}
