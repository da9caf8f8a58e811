namespace Engine;

public sealed partial class Canvas
{
    /// <summary>A world canvas redraws its text when its apparent size has changed by this factor.</summary>
    private const float SharpnessStep = 1.3f;

    private CanvasScaler? _scaler;
    private float _worldScale = 1f;
    private CanvasRenderer? _renderer;

    /// <summary>Incremented when the text of a world canvas must be rasterised at another size.</summary>
    internal static int ViewVersion { get; private set; }

    internal UiDrawData DrawData { get; } = new();

    /// <summary>Screen pixels per unit of this root canvas. Text is rasterised for this size.</summary>
    internal float PixelsPerUnit => _mode == CanvasMode.World ? _worldScale : CurrentScale;

    /// <summary>Transforms world positions to the pixels of a root canvas, counted from its bottom left corner.</summary>
    private Matrix4x4 ToPixels
    {
        get
        {
            Vector2 corner = UiRect.Rect.Min;
            Matrix4x4 fromCorner = Matrix4x4.Translate(new Vector3(-corner.X, -corner.Y, 0f)) * Transform.WorldToLocal;
            return Matrix4x4.Scale(new Vector3(CurrentScale, CurrentScale, 1f)) * fromCorner;
        }
    }

    /// <summary>The size in pixels of the view that a root canvas fills.</summary>
    private Vector2 ViewSize =>
        _mode == CanvasMode.Camera && _camera != null ? _camera.PixelRect.Size : new Vector2(Screen.Width, Screen.Height);

    private float CurrentScale => _scaler is not null && _scaler.Enabled ? _scaler.ScaleFor(ViewSize) : _scaleFactor;

    /// <summary>Returns the screen pixels per world unit at a position.</summary>
    internal static float PixelsPerWorldUnit(Vector3 place, Camera? camera)
    {
        if (camera == null)
            camera = Engine.Camera.Main;
        if (camera == null)
            return 1f;
        float height = camera.PixelHeight;
        if (camera.IsOrthographic)
            return height / MathF.Max(0.001f, camera.OrthographicSize * 2f);
        float distance = MathF.Max(camera.NearPlane, Vector3.Dot(place - camera.Transform.Position, camera.Transform.Forward));
        return height / (2f * distance * MathF.Tan(camera.FieldOfView * 0.5f * Maths.ToRadians));
    }

    /// <summary>Makes a root canvas fill its view. A canvas in the world keeps its position and size.</summary>
    internal void FitView()
    {
        if (!IsActiveAndEnabled || !IsRoot)
            return;
        _scaler = GetComponent<CanvasScaler>();
        UiRect rect = UiRect;
        if (_mode == CanvasMode.World)
        {
            float worldScale = PixelsPerWorldUnit(rect.Position, _camera) * rect.LossyScale.Y;
            if (worldScale <= _worldScale * SharpnessStep && worldScale * SharpnessStep >= _worldScale)
                return;
            // Use fixed steps, so that text isn't rasterised again for each small change of its distance.
            _worldScale = MathF.Pow(SharpnessStep, MathF.Round(MathF.Log(worldScale, SharpnessStep)));
            ViewVersion++;
            return;
        }
        Vector2 pixels = ViewSize;
        float scale = CurrentScale;
        rect.Pivot = new Vector2(0.5f, 0.5f);
        rect.Set(Vector2.Zero, Vector2.Zero, rect.AnchoredPosition, pixels / scale);
        if (_mode == CanvasMode.Camera && _camera != null)
        {
            Transform eye = _camera.Transform;
            Vector3 centre = eye.Position + eye.Forward * _planeDistance;
            float size = scale / PixelsPerWorldUnit(centre, _camera);
            rect.LocalScale = new Vector3(size, size, size);
            rect.SetPositionAndRotation(centre, eye.Rotation);
            return;
        }
        rect.LocalScale = new Vector3(scale, scale, scale);
        rect.SetPositionAndRotation(pixels * 0.5f, Quaternion.Identity);
    }

    /// <summary>
    /// Updates the canvas's mesh and the renderer that shows it to cameras. Overlays have no renderer, because <see cref="UiOverlay"/> draws them.
    /// </summary>
    private void Present()
    {
        bool isNew = DrawData.Update(_batches);
        if (Mode == CanvasMode.Overlay)
        {
            DropRenderer();
            return;
        }
        if (_renderer == null)
        {
            _renderer = CanvasRenderer.For(this);
            isNew = true;
        }
        _renderer.Follow(isNew);
    }

    private void DropRenderer()
    {
        if (_renderer != null)
            DestroyNow(_renderer.SceneObject);
        _renderer = null;
    }
}
