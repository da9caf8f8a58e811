namespace Engine;

/// <summary>Draws a canvas for cameras. Belongs to a separate hidden object, so that copies of the canvas don't include it.</summary>
public sealed class CanvasRenderer : Renderer
{
    private Canvas _canvas = null!;

    internal static CanvasRenderer For(Canvas canvas)
    {
        var holder = new SceneObject("Canvas picture") { HideFlags = HideFlags.HideInHierarchy | HideFlags.DontSave };
        KeepAcrossScenes(holder);
        var renderer = holder.AddComponent<CanvasRenderer>();
        renderer._canvas = canvas;
        return renderer;
    }

    internal override Mesh? DrawnMesh => _canvas.DrawData.Mesh;
    internal override Matrix4x4 Placement => _canvas.Transform.LocalToWorld;
    internal override Bounds LocalBounds => _canvas.DrawData.Mesh.Bounds;
    internal override long ShapeVersion => ((long)_canvas.Transform.Version << 32) | (uint)_canvas.DrawData.Mesh.BoundsVersion;

    internal void Follow(bool isNew)
    {
        SceneObject.Layer = _canvas.SceneObject.Layer;
        SortingOrder = _canvas.SortingOrder;
        OnlyCamera = _canvas.Mode == CanvasMode.Camera ? _canvas.Camera : null;
        if (!isNew)
            return;
        UiDrawData picture = _canvas.DrawData;
        _materials = picture.Materials;
        for (int i = 0; i < _materials.Length; i++)
            SetPropertyBlock(picture.BlockOf(i), i);
    }
}
