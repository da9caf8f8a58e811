/*
 * Tests the engine's drawing functions by rendering simple shapes into small textures and
 * comparing single pixels with colours known in advance. Build runs the checks one after another,
 * and each makes its own targets and objects. All of them report through Expect, which stores the
 * outcome in _results and logs a mismatch. The checks also share the global state of Drawing, so
 * those that set a target or invert culling put it back before they end. ShowResults turns the
 * stored outcomes into coloured fields and therefore has to come last.
 */
namespace Zorvik.Visual.World;

/// <summary>Draws small objects with known colours, reads them back and logs an error for each wrong colour.</summary>
public sealed class ExactPixels : VisualScene
{
    /// <summary>
    /// Width and height of most targets in pixels. Positions in the checks are derived from it,
    /// with (0, 0) at the bottom left.
    /// </summary>
    private const int Size = 32;

    /// <summary>
    /// One shader for two checks: Cube gives it a cube map and a direction, DepthPicture sets
    /// _ShowsDepth instead.
    /// </summary>
    private static readonly Shader _view = Shader.Define(
        new ShaderDefinition("Look/Cube view", "cube-view.glsl") { Passes = [new("Main") { State = RenderState.FullScreen }] }
    );

    private readonly List<bool> _results = [];

    public override string Shows => "tests of targets, samplers, blending, depth and cube maps: green fields are correct";
    public override float ScreenshotTime => 0.1f;

    public override void Build()
    {
        // Makes the shader file of this assembly known before a check draws with _view.
        ShaderSources.Add(typeof(ExactPixels).Assembly);
        // Building the scene again would otherwise add its results to the old ones.
        _results.Clear();
        Rows();
        Samples();
        Blending();
        SharedDepth();
        Winding();
        Cube();
        DepthPicture();
        Chain();
        FreshTextures();
        ShowResults();
    }

    /// <summary>Checks that the rows of textures and targets both start at the bottom.</summary>
    private void Rows()
    {
        // Point filtering keeps the two rows apart. A smooth filter would mix red and blue in
        // between.
        var flag = new Texture(1, 2) { Filter = FilterMode.Point, Wrap = WrapMode2D.Clamp };
        // The first pixel belongs to the bottom row, so red must appear at y = 2 and blue near the
        // top.
        flag.SetPixels([Color.Red, Color.Blue]);
        var target = new RenderTexture(Size, Size);
        Drawing.Copy(flag, target);
        Expect("the bottom row of a copy", target, 3, 2, Color.Red);
        Expect("the top row of a copy", target, 3, Size - 3, Color.Blue);
        // Here the source is a target itself. A flip that happens only when reading from targets
        // would pass the first two tests and show up in this one.
        var again = new RenderTexture(Size, Size, 0, RenderTextureFormat.Rgba16Float);
        Drawing.Copy(target, again);
        Expect("a copy of a copy", again, 3, 2, Color.Red);
    }

    private void Samples()
    {
        var target = new RenderTexture(new RenderTextureDescription(Size, Size, RenderTextureFormat.Default, 24) { Samples = 4 });
        Drawing.SetTarget(target);
        Drawing.Clear(color: true, depth: true, Color.Black);
        Drawing.SetViewProjection(Matrix4x4.Identity, Matrix4x4.Orthographic(0f, 1f, 0f, 1f, -1f, 1f));
        // The quad is 0.5 + 0.5 / 32 wide, which is 16.5 pixels, so its edge runs through the
        // middle of pixel 16. Half of that pixel's four samples are covered, which gives the grey
        // expected below. Without multisampling it would be either white or black.
        Drawing.DrawMesh(Drawing.Quad, Matrix4x4.Scale(new Vector3(0.5f + 0.5f / Size, 1f, 1f)), Unlit(Color.White));
        Expect("inside a smooth edge", target, 2, 2, Color.White);
        Expect("on a smooth edge", target, Size / 2, 2, new Color(0.5f, 0.5f, 0.5f));
        Expect("outside a smooth edge", target, Size - 2, 2, Color.Black);
        Drawing.SetTarget(null);
    }

    private void Blending()
    {
        var target = new RenderTexture(Size, Size);
        Drawing.SetTarget(target);
        // The target was made without a depth buffer, so only the colour is cleared.
        Drawing.Clear(color: true, depth: false, Color.Blue);
        Drawing.SetViewProjection(Matrix4x4.Identity, Matrix4x4.Orthographic(0f, 1f, 0f, 1f, -1f, 1f));
        Drawing.DrawMesh(
            Drawing.Quad,
            Matrix4x4.Identity,
            new Material(BuiltInShaders.UnlitTransparent) { Color = new Color(1f, 0f, 0f, 0.5f) }
        );
        // Half of the red plus half of the blue beneath it: (0.5, 0, 0.5).
        Expect("red glass over blue", target, 5, 5, new Color(0.5f, 0f, 0.5f));

        var half = new Mesh
        {
            Vertices = Drawing.Quad.Vertices,
            Colors32 = [Color.Green, Color.Green, Color.Green, Color.Green],
            Triangles = Drawing.Quad.Triangles,
        };
        // Covers only the left half, which leaves the right side free for the quad made on the
        // spot.
        Drawing.DrawMesh(half, Matrix4x4.Scale(new Vector3(0.5f, 1f, 1f)), Unlit(Color.White));
        Expect("vertex colours in bytes", target, 5, 5, Color.Green);
        // Changes the colours of a mesh that has already been drawn. If the old vertex data were
        // still in use, the pixel would stay green.
        half.Colors = [Color.Yellow, Color.Yellow, Color.Yellow, Color.Yellow];
        Drawing.DrawMesh(half, Matrix4x4.Scale(new Vector3(0.5f, 1f, 1f)), Unlit(Color.White));
        Expect("the same in floats", target, 5, 5, Color.Yellow);
        // The strip is 0.2 * 32 = 6.4 pixels high, so it covers y = 2. The pixel tested lies at
        // the right, where neither of the half-width meshes has drawn.
        Drawing.DrawQuads(
            [default, Vector3.Up, new Vector3(1f, 1f, 0f), Vector3.Right],
            new Vector2[4],
            [Color.Red, Color.Red, Color.Red, Color.Red],
            Matrix4x4.Scale(new Vector3(1f, 0.2f, 1f)),
            Unlit(Color.White)
        );
        Expect("a quad made on the spot", target, Size - 3, 2, Color.Red);
        Drawing.SetTarget(null);
    }

    /// <summary>Combines the colours of one texture with the depth of another, as overlay cameras do.</summary>
    private void SharedDepth()
    {
        var world = new RenderTexture(Size, Size, 24);
        var overlay = new RenderTexture(Size, Size);
        Matrix4x4 eye = Matrix4x4.Orthographic(0f, 1f, 0f, 1f, -1f, 1f);
        Drawing.SetTarget(world);
        Drawing.Clear(color: true, depth: true, Color.Black);
        Drawing.SetViewProjection(Matrix4x4.Identity, eye);
        // Fills the left half of the depth buffer at z = 0.5. In this projection that is nearer
        // than the red quad at z = 0, which must therefore fail the depth test there.
        Drawing.DrawMesh(
            Drawing.Quad,
            Matrix4x4.Compose(new Vector3(0f, 0f, 0.5f), Quaternion.Identity, new Vector3(0.5f, 1f, 1f)),
            Unlit(Color.White)
        );
        Drawing.SetTarget(overlay.ColorBuffer, world.DepthBuffer);
        // The depth must not be cleared, because it belongs to the other texture and is what hides
        // the red quad.
        Drawing.Clear(color: true, depth: false, Color.Black);
        Drawing.DrawMesh(Drawing.Quad, Matrix4x4.Identity, Unlit(Color.Red));
        Expect("hidden by another texture's depth", overlay, 4, 4, Color.Black);
        Expect("seen beside it", overlay, Size - 4, 4, Color.Red);
        Drawing.SetTarget(null);
    }

    private void Winding()
    {
        Camera camera = Eye(out RenderTexture target);
        // The quad's corner is its origin, so the shift by half a unit centres it in front of the
        // camera.
        SceneObject quad = Add("Quad", Drawing.Quad, Unlit(Color.Green), new Vector3(-0.5f, -0.5f, 2f));
        camera.Render();
        Expect("a front face", target, Size / 2, Size / 2, Color.Green);
        // With culling inverted the front face is dropped, and only the black background is left.
        Drawing.InvertCulling = true;
        camera.Render();
        Expect("a front face in a mirror", target, Size / 2, Size / 2, Color.Black);
        // This switch is global. Left on, it would remove the front faces in the checks that
        // follow.
        Drawing.InvertCulling = false;
        // Removed at once, since an ordinary Destroy may wait until the end of the frame and the
        // next checks render before that.
        EngineObject.DestroyNow(quad);
        EngineObject.DestroyNow(camera.SceneObject);
    }

    /// <summary>Renders eight boxes around the camera to a cube map. A rotated or mirrored face shows the wrong box.</summary>
    private void Cube()
    {
        Camera camera = Eye(out _);
        // Away from the origin, so that a cube map rendered from the wrong position doesn't match
        // by chance.
        camera.Transform.Position = new Vector3(5f, 1f, -2f);
        var boxes = new List<SceneObject>();
        for (int i = 0; i < 8; i++)
            boxes.Add(Add("Corner", Shapes.Box(1.4f, 1.4f, 1.4f), Unlit(ColorOf(i)), camera.Transform.Position + Corner(i) * 2f));
        var around = new RenderTexture(
            new RenderTextureDescription(64, 64, RenderTextureFormat.Default, 24) { Dimension = TextureDimension.Cube }
        );
        camera.RenderToCube(around);
        var view = new Material(_view);
        view.SetTexture("_Around", around);
        // The shader looks in a single direction for the whole picture, so a few pixels are
        // enough.
        var target = new RenderTexture(4, 4);
        for (int i = 0; i < 8; i++)
        {
            // A corner's direction lies exactly where three faces meet. Stretching one axis by
            // 1.15 makes it the longest and so picks the face: corner 1 is (1, -1, -1), and with
            // axis 0 it becomes (1.15, -1, -1), just inside the positive X face. Each corner is
            // thus tested through three faces.
            for (int axis = 0; axis < 3; axis++)
            {
                Vector3 direction = Corner(i);
                direction[axis] *= 1.15f;
                view.SetVector("_Direction", direction);
                Drawing.Copy(null, target, view);
                Expect($"corner {i} through the {"xyz"[axis]} face", target, 1, 1, ColorOf(i));
            }
        }
        foreach (SceneObject box in boxes)
            EngineObject.DestroyNow(box);
        EngineObject.DestroyNow(camera.SceneObject);

        // The three lowest bits of the index choose the sides: 5 is binary 101 and gives (1, -1,
        // 1).
        static Vector3 Corner(int i) => new((i & 1) * 2 - 1, ((i >> 1) & 1) * 2 - 1, ((i >> 2) & 1) * 2 - 1);
        // The same bits choose the colour: 5 gives (1, 0.2, 1). The minimum of 0.2 sets corner 0
        // apart from the black background.
        static Color ColorOf(int i) => new((i & 1) * 0.8f + 0.2f, ((i >> 1) & 1) * 0.8f + 0.2f, ((i >> 2) & 1) * 0.8f + 0.2f);
    }

    private void DepthPicture()
    {
        Camera camera = Eye(out RenderTexture target);
        camera.IsOrthographic = true;
        // Half the visible height is 0.4 and the quad reaches 0.5 from the centre, so it fills the
        // whole picture.
        camera.OrthographicSize = 0.4f;
        camera.NearPlane = 0f;
        camera.FarPlane = 10f;
        camera.NeedsDepthTexture = true;
        // An orthographic depth grows evenly with distance. From a near plane at 0 to a far plane
        // at 10, a distance of 2.5 gives 0.25.
        SceneObject quad = Add("Quad", Drawing.Quad, Unlit(Color.Green), new Vector3(-0.5f, -0.5f, 2.5f));
        var show = new CommandList();
        var view = new Material(_view);
        view.SetFloat("_ShowsDepth", 1f);
        show.Copy(Texture.White, ListTarget.Current, view);
        // The list has to run after the opaque objects, when the quad is already in the depth
        // texture. It then covers the green quad with the grey of its depth.
        camera.AddCommandList(CameraPoint.AfterOpaque, show);
        camera.Render();
        Expect("a quarter of the way to the far plane", target, Size / 2, Size / 2, new Color(0.25f, 0.25f, 0.25f));
        EngineObject.DestroyNow(quad);
        EngineObject.DestroyNow(camera.SceneObject);
    }

    /// <summary>Runs a command list without a camera. The list copies a temporary target and draws over the copy.</summary>
    private void Chain()
    {
        var target = new RenderTexture(Size, Size);
        var list = new CommandList();
        // The temporary target has half the size, so the copy below also has to stretch it to the
        // full picture.
        list.GetTemporary("_Half", new RenderTextureDescription(Size / 2, Size / 2));
        list.SetTarget("_Half");
        list.ClearTarget(color: true, depth: false, Color.Cyan);
        list.Copy("_Half", target);
        // The target is named again because the commands before it worked with the temporary one.
        list.SetTarget(target);
        list.SetViewProjection(Matrix4x4.Identity, Matrix4x4.Orthographic(0f, 1f, 0f, 1f, -1f, 1f));
        list.DrawMesh(Drawing.Quad, Matrix4x4.Scale(new Vector3(0.5f, 0.5f, 1f)), Unlit(Color.Red));
        // The calls above only record. Nothing is drawn until here, so the pixels can't be tested
        // earlier.
        list.Run();
        Expect("drawn over a copy", target, 4, 4, Color.Red);
        Expect("a copy of a temporary target", target, Size - 4, Size - 4, Color.Cyan);
    }

    /// <summary>Checks that uploading a glyph texture doesn't unbind the image, which is bound first.</summary>
    private void FreshTextures()
    {
        var target = new RenderTexture(Size, Size);
        // Neither texture has been used for drawing yet, so both uploads are left to the draw call
        // that also binds them. Drawing with one of them beforehand would spoil the test.
        Texture picture = new(1, 1);
        Texture letters = new(1, 1, TextureFormat.Alpha8);
        picture.SetPixel(0, 0, Color.Red);
        var both = new Material(BuiltInShaders.Ui) { MainTexture = picture };
        both.SetTexture("_LetterTex", letters);
        var quad = new Mesh { Vertices = Drawing.Quad.Vertices, Triangles = Drawing.Quad.Triangles };
        quad.SetUv(0, [Vector3.Forward, Vector3.Forward, Vector3.Forward, Vector3.Forward]);
        Drawing.SetTarget(target);
        Drawing.Clear(color: true, depth: false, Color.Black);
        Drawing.SetViewProjection(Matrix4x4.Identity, Matrix4x4.Orthographic(0f, 1f, 0f, 1f, -1f, 1f));
        Drawing.DrawMesh(quad, Matrix4x4.Identity, both);
        Expect("a picture beside new letters", target, 5, 5, Color.Red);
        Drawing.SetTarget(null);
    }

    private static Camera Eye(out RenderTexture target)
    {
        var camera = new SceneObject("Eye").AddComponent<Camera>();
        // A disabled camera doesn't join the normal frames and draws only when a check calls
        // Render. The caller has to destroy it.
        camera.Enabled = false;
        camera.BackgroundColor = Color.Black;
        target = new RenderTexture(Size, Size, 24);
        camera.TargetTexture = target;
        return camera;
    }

    private static Material Unlit(Color color) => new(BuiltInShaders.Unlit) { Color = color };

    private void Expect(string what, RenderTexture target, int x, int y, Color expected)
    {
        Color found = target.ReadBack().GetPixel(x, y);
        // Adds up the differences of the three colour channels and ignores alpha. The tolerance
        // absorbs the rounding to bytes: 0.5 is stored as 127 or 128 of 255, an error of about
        // 0.002 per channel.
        bool isRight = MathF.Abs(found.R - expected.R) + MathF.Abs(found.G - expected.G) + MathF.Abs(found.B - expected.B) < 0.02f;
        _results.Add(isRight);
        if (!isRight)
            Log.Error($"{what}: {found} instead of {expected}");
    }

    private void ShowResults()
    {
        var camera = new SceneObject("Main camera") { Tag = Camera.MainTag }.AddComponent<Camera>();
        camera.IsOrthographic = true;
        camera.BackgroundColor = Palette.Night;
        Mesh field = Shapes.Box(0.8f, 0.8f, 0.1f, 0.05f);
        // Nine fields per row, filled from the top left in the order of the checks: result 10 lies
        // at x = 10 % 9 - 4 = -3 and y = 2 - 10 / 9 = 1. The position of a red field thus leads to
        // its check.
        for (int i = 0; i < _results.Count; i++)
            Add("Result", field, Unlit(_results[i] ? Palette.Leaf : Palette.Signal), new Vector3(i % 9 - 4f, 2f - i / 9, 5f));
    }
}
