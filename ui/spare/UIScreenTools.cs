namespace Zorvik.UI;

[Flags]
public enum Overflow
{
    None = 1,

    /// <summary>Despite the name, the object extends below the lower edge.</summary>
    Top = 2,

    /// <summary>Despite the name, the object extends above the upper edge.</summary>
    Bottom = 4,
    Left = 8,
    Right = 16,
}

/// <summary>Determines whether an object extends beyond the screen.</summary>
public static class UIScreenTools
{
    private const string Tag = "UI Screen Tools";

    /// <param name="margins">Horizontal and vertical margins.</param>
    /// <inheritdoc cref="ComputeScreenRect(Canvas?, out Rect, ReadOnlySpan{float}, bool)"/>
    public static bool ComputeScreenRect(Canvas? canvas, out Rect screenRect, Vector2 margins, bool marginsInCanvasSize) =>
        ComputeScreenRect(canvas, out screenRect, [margins.Y, margins.Y, margins.X, margins.X], marginsInCanvasSize);

    /// <summary>Computes the screen's rectangle in world coordinates. Returns false if the canvas or its camera isn't supported.</summary>
    /// <param name="margins">Top, bottom, left and right. Only used if a camera draws the canvas.</param>
    /// <param name="marginsInCanvasSize">Whether the margins are in canvas units instead of pixels.</param>
    public static bool ComputeScreenRect(Canvas? canvas, out Rect screenRect, ReadOnlySpan<float> margins, bool marginsInCanvasSize)
    {
        screenRect = default;
        if (canvas == null)
            return Fail("No parent canvas found.");
        canvas = canvas.Root;
        var screen = new Vector2(Screen.Width, Screen.Height);
        if (canvas.Mode == CanvasMode.World)
            return Fail("Worldspace render mode is not supported.");
        if (canvas.Mode == CanvasMode.Overlay || canvas.Camera == null)
        {
            screenRect = new Rect(Vector2.Zero, screen);
            return true;
        }
        Camera camera = canvas.Camera;
        if (!camera.IsOrthographic)
            return Fail("Perspective projection is not supported.");

        Vector2 pixels = marginsInCanvasSize ? screen / canvas.UiRect.Size : Vector2.One;
        Vector3 low = camera.ScreenToWorldPoint(new Vector3(margins[2] * pixels.X, margins[1] * pixels.Y, 0f));
        Vector3 high = camera.ScreenToWorldPoint(new Vector3(screen.X - margins[3] * pixels.X, screen.Y - margins[0] * pixels.Y, 0f));
        screenRect = Rect.FromMinMax(low.X, low.Y, high.X, high.Y);
        return true;
    }

    public static void ComputeWorldCorners(UiRect rectTr, ref Vector3[] corners)
    {
        if (corners.Length != 4)
            corners = new Vector3[4];
        rectTr.GetWorldCorners(corners);
    }

    public static Overflow ComputeOverflow(ReadOnlySpan<Vector3> corners, Rect screenRect)
    {
        var overflow = Overflow.None;
        foreach (Vector3 corner in corners)
        {
            if (corner.Y < screenRect.YMin)
                overflow |= Overflow.Top;
            if (corner.Y > screenRect.YMax)
                overflow |= Overflow.Bottom;
            if (corner.X < screenRect.XMin)
                overflow |= Overflow.Left;
            if (corner.X > screenRect.XMax)
                overflow |= Overflow.Right;
        }
        return overflow;
    }

    public static bool IsVerticalOverflow(Overflow overflow) => (overflow & (Overflow.Top | Overflow.Bottom)) != 0;

    public static bool IsHorizontalOverflow(Overflow overflow) => (overflow & (Overflow.Left | Overflow.Right)) != 0;

    private static bool Fail(string reason)
    {
        Logger.LogError(Tag, reason);
        return false;
    }
}
