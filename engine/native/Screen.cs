using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The surface that the player sees, in pixels with the origin at the bottom left. Without a window it has the size that was asked for.</summary>
public static unsafe class Screen
{
    private const float DotsPerInchAtScaleOne = 96f;
    public const string FullScreenKey = "FullScreen";

    private static bool _preventsSleep;

    public static int Width { get; private set; } = 1280;
    public static int Height { get; private set; } = 720;

    /// <summary>Dots per inch; 0 when the system doesn't know.</summary>
    public static float Dpi { get; private set; }

    /// <summary>Pictures a second that the display shows.</summary>
    public static float RefreshRate { get; private set; } = 60f;

    /// <summary>The part that no notch or rounded corner covers.</summary>
    public static Rect SafeArea { get; private set; } = new(0f, 0f, 1280f, 720f);

    /// <summary>Raised when the size changed.</summary>
    public static event Action? Resized;

    /// <summary>Whether the game fills the display. A change holds for the next launch too.</summary>
    public static bool FullScreen
    {
        get => NativeWindow.IsOpen && (SDL_GetWindowFlags(NativeWindow.Handle) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set
        {
            if (!NativeWindow.IsOpen || value == FullScreen) return;
            SDL_SetWindowFullscreen(NativeWindow.Handle, value);
            // Some systems take a moment.
            SDL_SyncWindow(NativeWindow.Handle);
            if (FullScreen != value) Log.Warning("Screen: the system doesn't let the window change its size");
            Preferences.SetInt(FullScreenKey, FullScreen ? 1 : 0);
        }
    }

    internal static bool WasFullScreen => Preferences.GetInt(FullScreenKey) != 0;

    /// <summary>Keeps the system from dimming the display.</summary>
    public static bool PreventsSleep
    {
        get => _preventsSleep;
        set
        {
            if (_preventsSleep == value) return;
            _preventsSleep = value;
            if (!NativeWindow.IsOpen) return;
            if (value) SDL_DisableScreenSaver();
            else SDL_EnableScreenSaver();
        }
    }

    /// <summary>Resizes the window, or only the numbers when there is none.</summary>
    public static void SetSize(int width, int height)
    {
        if (NativeWindow.IsOpen) SDL_SetWindowSize(NativeWindow.Handle, width, height);
        else Apply(width, height, 0f, new Rect(0f, 0f, width, height));
    }

    /// <summary>The picture that the player sees now, to keep or to save as a PNG.</summary>
    public static Texture Capture()
    {
        var picture = new Texture(Width, Height) { Name = "Screen" };
        var pixels = new Color32[Width * Height];
        GraphicsDevice.Current.Read(null, 0, 0, Width, Height, pixels);
        foreach (ref Color32 pixel in pixels.AsSpan()) pixel.A = 255;
        picture.SetPixels(pixels);
        return picture;
    }

    /// <summary>Draws the present frame once more for a picture that is so many times as wide and as high as the screen.</summary>
    public static Texture Capture(int timesLarger)
    {
        (int width, int height) = (Width, Height);
        try
        {
            (Width, Height) = (width * timesLarger, height * timesLarger);
            UiUpdate.Run();
            DrawingStage.Run(isShown: false);
            return Capture();
        }
        finally
        {
            (Width, Height) = (width, height);
        }
    }

    internal static void Measure()
    {
        if (!NativeWindow.IsOpen) return;
        int width, height;
        SDL_GetWindowSizeInPixels(NativeWindow.Handle, &width, &height);
        SDL_DisplayMode* mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(NativeWindow.Handle));
        if (mode != null && mode->refresh_rate > 0f) RefreshRate = mode->refresh_rate;
        float density = SDL_GetWindowPixelDensity(NativeWindow.Handle);
        SDL_Rect safe;
        Rect area = SDL_GetWindowSafeArea(NativeWindow.Handle, &safe)
            ? new Rect(safe.x * density, height - (safe.y + safe.h) * density, safe.w * density, safe.h * density)
            : new Rect(0f, 0f, width, height);
        Apply(width, height, SDL_GetWindowDisplayScale(NativeWindow.Handle) * DotsPerInchAtScaleOne, area);
    }

    private static void Apply(int width, int height, float dpi, Rect safeArea)
    {
        bool changed = width != Width || height != Height;
        (Width, Height, Dpi, SafeArea) = (width, height, dpi, safeArea);
        if (changed) Guard.InvokeEach(Resized);
    }
}
