namespace Engine;

public sealed partial class Camera
{
    /// <summary>Right, up and forward vectors of each cube face. They are mirrored, as graphics cards expect.</summary>
    private static readonly (Vector3 Right, Vector3 Up, Vector3 Forward)[] _cubeFaces =
    [
        (Vector3.Back, Vector3.Down, Vector3.Right),
        (Vector3.Forward, Vector3.Down, Vector3.Left),
        (Vector3.Right, Vector3.Forward, Vector3.Up),
        (Vector3.Right, Vector3.Back, Vector3.Down),
        (Vector3.Right, Vector3.Down, Vector3.Forward),
        (Vector3.Left, Vector3.Down, Vector3.Back),
    ];

    private readonly List<(CameraPoint Point, CommandList List)> _lists = [];

    internal Shader? ReplacementShader { get; private set; }
    internal string ReplacementTag { get; private set; } = "";

    /// <summary>Whether this camera draws the sun's shadow map.</summary>
    internal bool IsSunShadowCamera { get; set; }

    /// <summary>Name of the pass to draw; null for the first pass of each material. Materials without the pass are skipped.</summary>
    public string? PassName { get; set; }

    /// <summary>Draws now, and restores the render target and the view afterwards.</summary>
    public void Render()
    {
        Drawing.State before = Drawing.Save();
        CameraPass.Render(this, Target);
        Drawing.Restore(before);
    }

    /// <summary>Draws now, without restoring the render target and the view.</summary>
    public void RenderWithoutRestore() => CameraPass.Render(this, Target);

    public void SetReplacementShader(Shader? shader, string tag = "")
    {
        ReplacementShader = shader;
        ReplacementTag = tag;
    }

    public void ResetReplacementShader() => SetReplacementShader(null);

    /// <summary>
    /// Draws the camera's surroundings into a cube texture. Bits 0 to 5 of <paramref name="faces"/> select the faces +x, -x, +y, -y, +z, -z.
    /// </summary>
    public void RenderToCube(RenderTexture cube, int faces = 63)
    {
        Drawing.State before = Drawing.Save();
        Matrix4x4? view = _ownView;
        Matrix4x4? projection = _ownProjection;
        bool inverted = Drawing.InvertCulling;
        Vector3 eye = Transform.Position;
        _ownProjection = Matrix4x4.Perspective(90f, 1f, _near, _far);
        Drawing.InvertCulling = !inverted;
        for (int face = 0; face < 6; face++)
        {
            if (((faces >> face) & 1) == 0)
                continue;
            (Vector3 right, Vector3 up, Vector3 forward) = _cubeFaces[face];
            _ownView = new Matrix4x4(
                new Vector4(right.X, up.X, -forward.X, 0f),
                new Vector4(right.Y, up.Y, -forward.Y, 0f),
                new Vector4(right.Z, up.Z, -forward.Z, 0f),
                new Vector4(-Vector3.Dot(right, eye), -Vector3.Dot(up, eye), Vector3.Dot(forward, eye), 1f)
            );
            CameraPass.Render(this, DrawTarget.Of(cube, face), wholeTarget: true);
        }
        Drawing.InvertCulling = inverted;
        _ownView = view;
        _ownProjection = projection;
        Drawing.Restore(before);
    }

    public void AddCommandList(CameraPoint point, CommandList list) => _lists.Add((point, list));

    public void RemoveCommandList(CameraPoint point, CommandList list)
    {
        int index = _lists.IndexOf((point, list));
        if (index >= 0)
            _lists.RemoveAt(index);
    }

    internal void RunLists(CameraPoint point)
    {
        for (int i = 0; i < _lists.Count; i++)
            if (_lists[i].Point == point)
                _lists[i].List.RunDuringRender();
    }

    internal void EndLists()
    {
        for (int i = 0; i < _lists.Count; i++)
            _lists[i].List.ReleaseTemporaries();
    }

    /// <summary>Draws a camera and logs exceptions, so that the others are still drawn.</summary>
    internal void RenderGuarded()
    {
        if (IsActiveAndEnabled)
            Guard.Run(this, static camera => ((Camera)camera).Render());
    }

    internal float DistanceOf(int layer) => _hasLayerDistances ? _layerDistances[layer] : 0f;
}
