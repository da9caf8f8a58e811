namespace Zorvik.TrackNetwork.Generator;

/// <summary>Counts how much of one plain colour is seen from a place. Without a window nothing is ever seen.</summary>
internal sealed class HoleCamera
{
    private const int Size = 512;

    /// <summary>No scenery has this colour.</summary>
    public static readonly Color Marked = new(1f, 0f, 1f);

    private Camera? _camera;
    private RenderTexture? _texture;

    /// <param name="tilt">How far the view is turned down, in degrees.</param>
    public int CountPixels(Vector3 eye, Vector3 target, float tilt)
    {
        _texture ??= new RenderTexture(Size, Size, depthBits: 24);
        if (_camera == null)
        {
            _camera = new SceneObject("Camera") { Tag = DontSave.TagName }.AddComponent<Camera>();
            _camera.Enabled = false;
        }
        Transform place = _camera.Transform;
        place.Position = eye;
        place.Rotation = Quaternion.LookRotation((target - eye).Normalized) * Quaternion.AngleAxis(tilt, Vector3.Right);
        _camera.TargetTexture = _texture;
        _camera.Render();
        Texture picture = _texture.ReadBack();
        int count = 0;
        foreach (Color32 pixel in picture.GetPixels32())
            if (pixel is { R: > 250, G: < 5, B: > 250 }) count++;
        EngineObject.DestroyNow(picture);
        return count;
    }

    public void Release()
    {
        if (_camera != null) EngineObject.DestroyNow(_camera.SceneObject);
        EngineObject.DestroyNow(_texture);
        (_camera, _texture) = (null, null);
    }
}
