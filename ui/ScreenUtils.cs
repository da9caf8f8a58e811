/// <summary>Converts between pixels and physical sizes.</summary>
public static class ScreenUtils
{
    public const float INCHES_TO_CM = 2.54f;
    public const float CM_TO_INCHES = 0.39370078f;
    public const float DEFAULT_DPI = 200f;

    public static float DPI => Screen.Dpi > 0f ? Screen.Dpi : DEFAULT_DPI;

    public static float PixelsToInches(float pixels) => pixels / DPI;

    public static float PixelsToCms(float pixels) => PixelsToInches(pixels) * INCHES_TO_CM;

    public static Vector2 PixelsToInches(Vector2 pixels) => pixels / DPI;

    public static Vector2 PixelsToCms(Vector2 pixels) => pixels * (INCHES_TO_CM / DPI);

    public static float InchesToPixels(float inches) => inches * DPI;

    public static Vector2 InchesToPixels(Vector2 inches) => inches * DPI;

    public static float CmsToPixels(float cms) => cms * CM_TO_INCHES * DPI;

    public static Vector2 CmsToPixels(Vector2 cms) => cms * (CM_TO_INCHES * DPI);

    /// <summary>Returns whether a screen position is within the screen. Ignores Z, the distance from the camera.</summary>
    public static bool IsOnScreen(Vector3 position) =>
        position.X >= 0f && position.X <= Screen.Width && position.Y >= 0f && position.Y <= Screen.Height;
}
