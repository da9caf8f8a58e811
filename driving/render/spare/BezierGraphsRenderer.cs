/*
 * Records the graphs into one command list before a 3D camera culls, and attaches the list to that
 * camera after its opaque objects. Once the camera has rendered, the list is detached, so it
 * doesn't pile up from frame to frame. The list exists only between OnEnable and OnDisable, and
 * without it the camera callbacks do nothing.
 */
using Zorvik.Graphics;

namespace Zorvik.Rendering;

/// <summary>Draws roads as ribbons for every 3D camera.</summary>
public sealed class BezierGraphsRenderer : ICameraListener
{
    [Authored]
    internal Material _material = null!;

    private readonly List<BezierGraph> _bezierGraphs = [];
    private CommandList? _commandBuffer;

    public Material Material
    {
        get => _material;
        set => _material = value;
    }

    public List<BezierGraph> BezierGraphs => _bezierGraphs;

    public override GraphicParadigm GetParadigm() => GraphicParadigm.All;

    public override void BeforeCullingCamera(Camera camera)
    {
        if (_commandBuffer is null || !GraphicsHelper.Is3DCamera(camera))
            return;
        // The list is reused for each camera, so the previous recording must go first or the
        // ribbons would be drawn repeatedly.
        _commandBuffer.Clear();
        foreach (BezierGraph graph in _bezierGraphs)
            graph.DrawBezier(_commandBuffer, _material);
        camera.AddCommandList(CameraPoint.AfterOpaque, _commandBuffer);
    }

    public override void AfterRenderCamera(Camera camera)
    {
        if (_commandBuffer is not null)
            camera.RemoveCommandList(CameraPoint.AfterOpaque, _commandBuffer);
    }

    protected override void OnEnable()
    {
        if (!MatchParadigm())
        {
            DisableGraphicsComponent(this);
            return;
        }
        base.OnEnable();
        _commandBuffer = new CommandList(nameof(BezierGraphsRenderer));
    }

    protected override void OnDisable()
    {
        // Disabling destroys the graphs' meshes and empties the list, so callers must add graphs
        // again after enabling.
        foreach (BezierGraph graph in _bezierGraphs)
            graph.Clear();
        _bezierGraphs.Clear();
        _commandBuffer = null;
        base.OnDisable();
    }
}
