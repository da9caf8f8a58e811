/// <summary>Converts world positions to canvas units relative to the centre of the screen.</summary>
public sealed class Screen3D2DUtils
{
    private Canvas? _canvas;
    private Camera? _worldCamera;
    private Vector2 _halfCanvas;
    private int _screenWidth = 1;
    private int _screenHeight = 1;

    public Screen3D2DUtils(Canvas canvas, Camera worldCamera)
    {
        _canvas = canvas;
        _worldCamera = worldCamera;
        Measure();
    }

    public bool CanCompute() => _worldCamera != null;

    public void ChangeCamera(Camera camera) => _worldCamera = camera;

    public Vector3 GetUIPosition(Vector3 pos3D)
    {
        FollowScreen();
        Vector3 seen = _worldCamera!.WorldToScreenPoint(pos3D);
        return new Vector3((seen.X / _screenWidth * 2f - 1f) * _halfCanvas.X, (seen.Y / _screenHeight * 2f - 1f) * _halfCanvas.Y, 0f);
    }

    /// <summary>Returns whether a point is on the screen.</summary>
    /// <param name="pos">A result of <see cref="GetUIPosition"/>.</param>
    public bool IsPointOnScreen(Vector3 pos)
    {
        FollowScreen();
        return MathF.Abs(pos.X) <= _halfCanvas.X && MathF.Abs(pos.Y) <= _halfCanvas.Y;
    }

    public void Delete()
    {
        _canvas = null;
        _worldCamera = null;
    }

    private void FollowScreen()
    {
        if (_screenWidth != Screen.Width || _screenHeight != Screen.Height)
            Measure();
    }

    private void Measure()
    {
        if (Screen.Width == 0 || Screen.Height == 0 || _canvas == null)
            return;
        _screenWidth = Screen.Width;
        _screenHeight = Screen.Height;
        // On wide screens the canvas is larger than its reference resolution.
        _halfCanvas = new Vector2(_screenWidth, _screenHeight) / (2f * _canvas.Root.ScaleFactor);
    }
}
