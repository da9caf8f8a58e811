using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws with OpenGL 3.3. Caches the OpenGL state and only sets what has changed.</summary>
internal sealed unsafe partial class GlDevice : GraphicsDevice
{
    /// <summary>
    /// Number of vertices after which a software renderer is told to start drawing. It draws them while the next vertices are processed.
    /// </summary>
    private const uint VerticesPerFlush = 150_000;

    private readonly GL _gl;
    private readonly float _maxAnisotropy;

    /// <summary>
    /// Whether the processor renders instead of a graphics card. Branches in shaders are then slow, so each combination of keywords has its own
    /// program.
    /// </summary>
    private readonly bool _isSoftwareRenderer;

    /// <summary>Vertices sent since the last flush.</summary>
    private uint _unflushedVertices;
    private DebugProc? _listener;

    public GlDevice(GL gl, bool reportFaults)
    {
        _gl = gl;
        if (reportFaults)
            LogDriverErrors();
        GraphicsCard.Name = gl.GetStringS(StringName.Renderer);
        GraphicsCard.Version = gl.GetStringS(StringName.Version);
        GraphicsCard.Vendor = gl.GetStringS(StringName.Vendor);
        GraphicsCard.MemoryMegabytes = FindMemory(gl);
        _isSoftwareRenderer = GraphicsCard.IsSoftwareRenderer;
        // With anisotropic filtering, a software renderer needs minutes for a single image of a road.
        _maxAnisotropy = _isSoftwareRenderer ? 1f : gl.GetFloat(GLEnum.MaxTextureMaxAnisotropy);
        gl.GetError();
        gl.FrontFace(FrontFaceDirection.CW);
        gl.Enable(EnableCap.ScissorTest);
        gl.Enable(EnableCap.TextureCubeMapSeamless);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        // Default attributes: white, facing the viewer.
        gl.VertexAttrib4((uint)Channel.Color, 1f, 1f, 1f, 1f);
        gl.VertexAttrib4((uint)Channel.Normal, 0f, 0f, -1f, 0f);
        gl.VertexAttrib4((uint)Channel.Tangent, 1f, 0f, 0f, 1f);
    }

    /// <summary>Returns the graphics memory in megabytes. Two vendors report it through extensions, in kilobytes.</summary>
    private static int FindMemory(GL gl)
    {
        const int dedicated = 0x9047;
        const int freeForTextures = 0x87FC;
        Span<int> kilobytes = stackalloc int[4];
        if (gl.IsExtensionPresent("GL_NVX_gpu_memory_info"))
            gl.GetInteger((GLEnum)dedicated, kilobytes);
        else if (gl.IsExtensionPresent("GL_ATI_meminfo"))
            gl.GetInteger((GLEnum)freeForTextures, kilobytes);
        return kilobytes[0] / 1024;
    }

    public override void BeginFrame()
    {
        DeletePending();
        PrepareScreen();
    }

    public override void Present()
    {
        ShowScreen();
        if (!GameLoop.IsPaused)
            NativeWindow.Present(Clock.TargetFrameRate > 0 ? QualitySettings.VSyncCount : Math.Max(1, QualitySettings.VSyncCount));
    }

    public override void Close()
    {
        if (_listener is not null)
            _gl.DebugMessageCallback(null, null);
        _gl.Finish();
        _gl.Dispose();
    }

    public override void Clear(bool color, bool depth, Color value, float depthValue)
    {
        ClearBufferMask mask = 0;
        if (color)
        {
            MarkTarget();
            SetColorMask(ColorMask.All);
            _gl.ClearColor(value.R, value.G, value.B, value.A);
            mask |= ClearBufferMask.ColorBufferBit;
        }
        if (depth)
        {
            SetDepthWrite(true);
            _gl.ClearDepth(depthValue);
            mask |= ClearBufferMask.DepthBufferBit;
        }
        if (mask == 0)
            return;
        HoldFence(_boundFramebuffer);
        _gl.Clear(mask);
    }

    public override void Draw(in DrawCall call)
    {
        GlMesh mesh = Prepare(call.Mesh);
        if ((uint)call.SubMesh >= (uint)mesh.Parts.Length)
            return;
        GlMesh.Part part = mesh.Parts[call.SubMesh];
        if (call.DistantMeshStep > 0 && part.Far is { } far && !(part.IsSurface && call.Material.Queue > RenderQueue.LastOpaque))
            (part.Count, part.Offset) = far[call.DistantMeshStep - 1];
        if (part.Count == 0)
            return;
        ulong keywords = call.Material.KeywordsFor(call.Shader);
        GlProgram? program = ProgramFor(call.Shader, call.Pass, _isSoftwareRenderer ? keywords : keywords & call.Shader.VariantMask);
        if (program is null)
            return;
        Use(program, call);
        SetState(call.Material.StateOf(call.Shader, call.Pass));
        Bind(mesh);
        MarkTarget();
        HoldFence(_boundFramebuffer);
        _gl.DrawElements(part.Kind, part.Count, mesh.IndexType, (void*)part.Offset);
        if (_isSoftwareRenderer && (_unflushedVertices += part.Count) > VerticesPerFlush)
            StartDrawing();
    }

    public override void Finish() => _gl.Finish();

    public override void StartDrawing()
    {
        _unflushedVertices = 0;
        _drawnFrame = uint.MaxValue;
        _gl.Flush();
    }

    /// <summary>Logs the errors that the driver reports.</summary>
    private void LogDriverErrors()
    {
        _listener = (source, type, id, severity, length, message, user) =>
        {
            if (type is not (GLEnum.DebugTypeError or GLEnum.DebugTypeUndefinedBehavior))
                return;
            Log.Error($"OpenGL: {Marshal.PtrToStringUTF8(message, length)}");
        };
        if (!_gl.IsExtensionPresent("GL_KHR_debug"))
            return;
        _gl.Enable(EnableCap.DebugOutput);
        _gl.Enable(EnableCap.DebugOutputSynchronous);
        _gl.DebugMessageCallback(_listener, null);
    }
}
