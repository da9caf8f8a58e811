using Zorvik.Graphics;

/// <summary>Shows the renderer of the same object only to cameras with certain tags.</summary>
public sealed class CameraTagCuller : ICameraListener
{
    private readonly HashSet<string> _cullingTags = [];
    private Renderer? _selfRenderer;
    private bool _enabled;

    public override GraphicParadigm GetParadigm() => GraphicParadigm.All;

    /// <summary>Shows the object to cameras with this tag. Returns false if the tag was already added.</summary>
    public bool AddCullingTag(string tag) => _cullingTags.Add(tag);

    public bool RemoveCullingTag(string tag) => _cullingTags.Remove(tag);

    public override void BeforeCullingCamera(Camera camera)
    {
        if (_selfRenderer == null)
            return;
        _enabled = _selfRenderer.Enabled;
        if (_enabled)
            _selfRenderer.Enabled = _cullingTags.Contains(camera.Tag);
    }

    public override void AfterRenderCamera(Camera camera)
    {
        if (_enabled && _selfRenderer != null)
            _selfRenderer.Enabled = true;
    }

    protected override void OnEnable()
    {
        _selfRenderer = GetComponent<Renderer>();
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _selfRenderer = null;
    }
}
