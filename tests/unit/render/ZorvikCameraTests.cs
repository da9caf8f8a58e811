/*
 * Checks the game's camera component together with its listeners, colour buffers and post effects.
 * AddCamera prepares a camera while its object is inactive and then activates it, and a step of
 * the game loop renders all active cameras. Listener counts the calls it gets, while the effect
 * classes derived from Noting write their names to a shared list, so a test can compare calls and
 * their order. Render texture memory and shader globals are static, so memory is compared with a
 * value taken beforehand.
 */
using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Tests.Render;

/// <summary>Tests cameras, their listeners and their effects.</summary>
public sealed class ZorvikCameraTests : GameTest
{
    [Fact]
    public void CameraListenersAreCalledForEachCameraDespiteErrors()
    {
        ZorvikCamera first = AddCamera();
        // The failing listener is added before the counting one, so its exception would prevent
        // the later calls if it weren't caught for each listener.
        Listener broken = AddListener();
        Listener sound = AddListener();
        broken.Fails = true;
        ZorvikCamera second = AddCamera();
        GameLoop.Step();
        Assert.Equal(2, sound.Culled);
        Assert.Equal(2, sound.Rendered);
        Assert.Equal(2, sound.Finished);
        ExpectError("on purpose");
        ClearErrors();
        broken.Fails = false;

        first.Enabled = false;
        // Switching the listener off and on must register it exactly once. With one camera left,
        // the count goes from 2 to 3.
        sound.Enabled = false;
        sound.Enabled = true;
        GameLoop.Step();
        Assert.Equal(3, sound.Rendered);
        Assert.Same(second, Assert.Single(IZorvikCamera.ActiveCameras));
        Assert.False(Shader.GlobalKeywords["_HDR_ON"]);
    }

    [Fact]
    public void CameraTagCullerShowsItsRendererOnlyToTaggedCameras()
    {
        AddCamera().Tag = "Mine";
        AddCamera().Tag = "Another";
        var shown = new SceneObject("Line").AddComponent<MeshRenderer>();
        CameraTagCuller culler = shown.SceneObject.AddComponent<CameraTagCuller>();
        Assert.True(culler.AddCullingTag("Mine") && !culler.AddCullingTag("Mine"));
        var seen = new List<string>();
        // The action runs just before each camera draws, when the culler must already have
        // switched the renderer for that camera.
        foreach (IZorvikCamera camera in IZorvikCamera.ActiveCameras)
        {
            camera.BeforeRenderCameraAction += drawn =>
            {
                if (shown.Enabled)
                    seen.Add(drawn.Tag);
            };
        }
        GameLoop.Step();
        Assert.Equal(["Mine"], seen);
        // After the frame the culler must restore the renderer's own state. If the renderer was
        // disabled by other code, the culler must not enable it, even for a camera with the right
        // tag.
        Assert.True(shown.Enabled);
        shown.Enabled = false;
        GameLoop.Step();
        Assert.False(shown.Enabled);
        Assert.Single(seen);
    }

    [Fact]
    public void ColourBufferMatchesTheSizeOfTheViewport()
    {
        double lent = RenderTextureAllocator.MBAllocated;
        Screen.SetSize(1000, 600);
        ZorvikCamera camera = AddCamera(static camera => camera.CameraViewPort = new Rect(0.5f, 0f, 0.5f, 1f));
        // The camera covers the right half of the screen, so its buffer is 1000 * 0.5 = 500 wide.
        // Drawing fills that buffer, so the engine camera gets the full viewport until the
        // component is disabled.
        Assert.Equal((500, 600), (camera.ColorSource!.Width, camera.ColorSource.Height));
        Assert.Equal(IZorvikCamera.ViewportOne, camera.Camera.Rect);
        Screen.SetSize(800, 400);
        GameLoop.Step();
        Assert.Equal((400, 400), (camera.ColorSource.Width, camera.ColorSource.Height));
        camera.SetSourceResolution(64, 32);
        GameLoop.Step();
        // A resolution set by hand replaces the one from the viewport, and the aspect follows it:
        // 64 / 32 = 2.
        Assert.Equal((64, 2f), (camera.ColorSource.Width, camera.Camera.Aspect));

        camera.Enabled = false;
        Assert.Null(camera.ColorSource);
        Assert.Equal(0.5f, camera.Camera.Rect.Width);
        // Disabling the camera must return its buffers, or the allocated memory would grow with
        // each camera.
        Assert.Equal(lent, RenderTextureAllocator.MBAllocated);
    }

    [Fact]
    public void CameraWithoutEffectsDrawsStraightToTheScreen()
    {
        ZorvikCamera camera = AddCamera(static camera => camera.Presence = PostEffectPresence.Unwanted);
        // The destination is ignored, because this camera has no buffer to copy from.
        camera.SetColorDestination(new RenderTexture(8, 8));
        Assert.Null(camera.ColorSource);
        Assert.Null(camera.ColorDestination);
    }

    [Fact]
    public void GrabBufferIsCreatedOnlyIfAListenerRequestsIt()
    {
        AddCamera();
        Listener listener = AddListener();
        GameLoop.Step();
        Assert.Null(Shader.Globals.GetTexture("_ZorvikGrabBuffer"));
        listener.WantsPicture = true;
        double before = RenderTextureAllocator.MBAllocated;
        GameLoop.Step();
        Assert.NotNull(Shader.Globals.GetTexture("_ZorvikGrabBuffer"));
        // The buffer is lent only for the frame: afterwards the memory is as before, although the
        // shader global is still set.
        Assert.Equal(before, RenderTextureAllocator.MBAllocated);
    }

    [Fact]
    public void PostEffectsRunInTheOrderOfTheirType()
    {
        List<string> turns = [];
        var own = Effect<Additive>(turns);
        ZorvikCamera camera = AddCamera(camera =>
            camera._postProcessEffects = [Effect<Final>(turns), Effect<Global>(turns), own, Effect<Additive>(turns)]
        );
        // Four effects are listed, but the two additive ones give a single instance, made from the
        // first.
        Assert.Equal(3, camera.InstancesEffects.Count);
        Assert.Same(own, camera.GetInstancePostEffect<Additive>()!.Parent);
        GameLoop.Step();
        Assert.Equal(["Additive", "Global", "Final"], turns);

        turns.Clear();
        foreach (IPostProcessEffect effect in camera.InstancesEffects)
            ((PostProcessEffect)effect).Enabled = false;
        GameLoop.Step();
        // Additive effects are called even if they are disabled.
        Assert.Equal(["Additive"], turns);
        camera.Enabled = false;
        Assert.Empty(own.Instances);
    }

    [Fact]
    public void CameraFramesAllocateNoMemory()
    {
        AddCamera(static camera => camera._postProcessEffects = [DataAsset.Create<Silent>()]);
        AddListener().WantsPicture = true;
        // The first frames may create buffers and lists that are reused later, so they are run
        // before measuring.
        StepFrames(60);
        Assert.Equal(0, Allocations.Of(() => StepFrames(60)));
    }

    [Fact]
    public void TextureMemoryIsCountedByFormatAndSamples()
    {
        RenderTexture plain = new(1024, 1024, 24, RenderTextureFormat.Rgba8);
        RenderTexture half = new(512, 512, 0, RenderTextureFormat.R11G11B10Float);
        // 1024 * 1024 pixels with 32 bits of colour are 4 MB, and the 24-bit depth counts as
        // another 4 MB. The smaller texture has no depth: 512 * 512 * 32 bits are 1 MB.
        Assert.Equal(8.0, RenderTextureAllocator.BitsToMBytes(RenderTextureAllocator.GetBitsSize(plain)));
        plain.Samples = 4;
        Assert.Equal(68.0, RenderTextureAllocator.BitsToMBytes(RenderTextureAllocator.GetBitsSize(plain)));
        Assert.Equal(1.0, RenderTextureAllocator.BitsToMBytes(RenderTextureAllocator.GetBitsSize(half)));
    }

    [Fact]
    public void SmallerOfSceneAndProfileViewDistancesIsUsedForEachLayer()
    {
        LayerToDistanceCollection scene = new() { ["Car"] = 80f };
        LayerToDistanceCollection profile = new() { ["Car"] = 120f, ["Water"] = 200f };
        LayerToDistanceCollection merged = LayerToDistanceCollection.MergeTakeMin(scene, profile);
        Assert.Equal(80f, merged["Car"]);
        // A layer that only one collection contains keeps its distance, as there is nothing to
        // compare it with.
        Assert.Equal(200f, merged["Water"]);
        Assert.Equal(2, merged.Count);
        Assert.Empty(LayerToDistanceCollection.MergeTakeMin(null, null));
    }

    private static ZorvikCamera AddCamera(Action<ZorvikCamera>? change = null)
    {
        var holder = new SceneObject("Camera", typeof(Camera));
        // While the object is inactive, the change can set fields that the camera reads when it is
        // activated, such as its viewport and effects.
        holder.SetActive(false);
        var camera = holder.AddComponent<ZorvikCamera>();
        change?.Invoke(camera);
        holder.SetActive(true);
        return camera;
    }

    private static Listener AddListener() => new SceneObject("Listener").AddComponent<Listener>();

    private static T Effect<T>(List<string> turns)
        where T : Noting, new()
    {
        var effect = DataAsset.Create<T>();
        // The list is static because the camera runs instances of the effect and not the asset
        // itself. Effects made in one test must share a list, since the last call decides.
        Noting.Turns = turns;
        return effect;
    }

    private sealed class Listener : ICameraListener
    {
        public int Culled;
        public int Rendered;
        public int Finished;
        public bool Fails;
        public bool WantsPicture;

        public override GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;

        public override void BeforeCullingCamera(Camera camera) => Culled++;

        public override void AfterRenderCamera(Camera camera) => Finished++;

        public override void BeforeRenderCamera(Camera camera)
        {
            // Counted before the exception, so a failing call is counted too.
            Rendered++;
            if (Fails)
                throw new InvalidOperationException("on purpose");
        }

        public override void RegisterGrabBuffer(Camera camera, ref int frameBufferEnquirer)
        {
            // Any value above zero requests the buffer, so several listeners can each add one.
            if (WantsPicture)
                frameBufferEnquirer++;
        }
    }

    private abstract class Noting : PostProcessEffect
    {
        public static List<string> Turns = [];

        public override bool NeedDownScaledSource() => false;

        public override PostEffectResult ApplyPostProcessEffect(
            Camera camera,
            RenderTexture sourceEffectTexture,
            RenderTexture? downScaledSource
        )
        {
            Turns.Add(GetType().Name);
            return PostEffectResult.Nothing;
        }
    }

    private sealed class Additive : Noting
    {
        public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Additive;
    }

    private sealed class Global : Noting
    {
        public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Global;
    }

    private sealed class Final : Noting
    {
        public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Final;
    }

    /// <summary>
    /// Keeps no list, which could allocate when it grows and spoil the memory test. It asks for the
    /// smaller source so that this step is measured as well.
    /// </summary>
    private sealed class Silent : PostProcessEffect
    {
        public override PostProcessEffectType GetEffectType() => PostProcessEffectType.Final;

        public override bool NeedDownScaledSource() => true;
    }
}
