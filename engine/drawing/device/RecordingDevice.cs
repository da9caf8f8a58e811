/*
 * Stands in for the OpenGL device by keeping a list of what would have been drawn. SetTarget
 * stores the target, and each Draw adds a record that combines the call with this target and the
 * current camera. BeginFrame empties the list, so records have to be read before the next frame
 * begins.
 */
namespace Engine;

/// <summary>A recorded draw call.</summary>
internal readonly record struct RecordedDraw(
    Mesh Mesh,
    int SubMesh,
    Material Material,
    Shader Shader,
    string Pass,
    ulong KeywordMask,
    Matrix4x4 World,
    PropertyBlock? Block,
    DrawTarget Target,
    Camera? Camera
)
{
    /// <summary>
    /// Bit i of the mask stands for the keyword at index i of the shader's definition: a mask of 5
    /// (binary 101) yields the first and the third name. The names are looked up anew on each
    /// enumeration.
    /// </summary>
    public IEnumerable<string> Keywords
    {
        get
        {
            ShaderKeyword[] keywords = Shader.Definition.Keywords;
            for (int i = 0; i < keywords.Length; i++)
                if (((KeywordMask >> i) & 1) != 0)
                    yield return keywords[i].Name;
        }
    }
}

/// <summary>Replaces the graphics card when there is no window. Records the draw calls instead of executing them.</summary>
internal sealed class RecordingDevice : GraphicsDevice
{
    /// <summary>
    /// Stays in force across frames, as BeginFrame doesn't reset it. Before the first SetTarget it
    /// is the default value, which means the screen.
    /// </summary>
    private DrawTarget _target;

    /// <summary>The draw calls since the last <see cref="BeginFrame"/>, in order.</summary>
    public List<RecordedDraw> Draws { get; } = [];

    public override void BeginFrame() => Draws.Clear();

    public override void Present() { }

    public override void StartDrawing() { }

    public override void Finish() { }

    public override void SetTarget(in DrawTarget target, int x, int y, int width, int height) => _target = target;

    public override void Clear(bool color, bool depth, Color value, float depthValue) { }

    /// <summary>
    /// The pass name and the keyword mask are worked out now, so keywords that are switched later
    /// don't alter the record.
    /// </summary>
    public override void Draw(in DrawCall call) =>
        Draws.Add(
            new RecordedDraw(
                call.Mesh,
                call.SubMesh,
                call.Material,
                call.Shader,
                call.Shader.GetPassName(call.Pass),
                call.Material.KeywordsFor(call.Shader),
                call.World,
                call.Block,
                _target,
                Camera.Current
            )
        );

    public override void CopyDepths(RenderTexture from, int x, int y, int width, int height) { }

    /// <summary>
    /// Nothing was rendered, so the caller gets zeroed pixels instead of whatever the span held
    /// before.
    /// </summary>
    public override void Read(RenderTexture? source, int x, int y, int width, int height, Span<Color32> pixels) => pixels.Clear();

    public override void Upload(Mesh mesh) { }

    public override void Upload(Texture texture) => texture.ClearStaleRows();

    public override void WarmUp(Shader shader) { }

    public override void Create(RenderTexture texture) { }

    public override void Release(RenderTexture texture) { }

    public override void Close() { }
}
