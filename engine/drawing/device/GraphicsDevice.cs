namespace Engine;

/// <summary>Where pixels go: textures for colour and depth, or the screen when there is none. Cube textures have six faces.</summary>
internal readonly record struct DrawTarget(RenderTexture? Color, RenderTexture? Depth, int Face = 0)
{
    public bool IsScreen => Color is null && Depth is null;
    public int Width => (Color ?? Depth)?.Width ?? Screen.Width;
    public int Height => (Color ?? Depth)?.Height ?? Screen.Height;

    public static DrawTarget Of(RenderTexture? texture, int face = 0) =>
        texture is null ? default
        : texture.Description.IsDepthOnly ? new DrawTarget(null, texture, face)
        : new DrawTarget(texture, texture.DepthBits > 0 ? texture : null, face);
}

/// <summary>One draw: a part of a mesh with a pass of a material, at a place in the world.</summary>
internal struct DrawCall
{
    public Mesh Mesh;
    public Material Material;

    /// <summary>The material's shader, or the one that replaces it.</summary>
    public Shader Shader;
    public PropertyBlock? Block;
    public Matrix4x4 World;
    public int SubMesh;
    public int Pass;

    /// <summary>By how many steps scenery may be rougher, since it is far away; 0 for none.</summary>
    public int DistantMeshStep;
}

/// <summary>The thin layer between drawing and a graphics card. Its twin without a window records what would be drawn.</summary>
internal abstract class GraphicsDevice
{
    public static GraphicsDevice Current { get; set; } = new RecordingDevice();

    public abstract void BeginFrame();
    public abstract void Present();

    /// <summary>Has what was sent so far drawn beside whatever comes next.</summary>
    public abstract void StartDrawing();

    /// <summary>Returns when all is drawn.</summary>
    public abstract void Finish();

    public abstract void SetTarget(in DrawTarget target, int x, int y, int width, int height);
    public abstract void Clear(bool color, bool depth, Color value, float depthValue);
    public abstract void Draw(in DrawCall call);

    /// <summary>Gives a part of the current target the depths of a texture of any size.</summary>
    public abstract void CopyDepths(RenderTexture from, int x, int y, int width, int height);

    /// <summary>Reads pixels, the rows from the bottom. No texture means the screen.</summary>
    public abstract void Read(RenderTexture? source, int x, int y, int width, int height, Span<Color32> pixels);

    public abstract void Upload(Mesh mesh);
    public abstract void Upload(Texture texture);
    public abstract void WarmUp(Shader shader);
    public abstract void Create(RenderTexture texture);
    public abstract void Release(RenderTexture texture);
    public abstract void Close();
}
