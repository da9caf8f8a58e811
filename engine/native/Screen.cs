using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The visible area in pixels, with the origin at the bottom left. Without a window it has the requested size.</summary>
public static unsafe class Screen
{
    private const float DotsPerInchAtScaleOne = 96f;
    public const string FullScreenKey = "FullScreen";

    private static bool _preventsSleep;

    public static int Width { get; private set; } = 1280;
    public static int Height { get; private set; } = 720;

    /// <summary>Dots per inch; 0 if unknown.</summary>
    public static float Dpi { get; private set; }

    /// <summary>The display's refresh rate in hertz.</summary>
    public static float RefreshRate { get; private set; } = 60f;

    /// <summary>The area that isn't covered by a notch or rounded corners.</summary>
    public static Rect SafeArea { get; private set; } = new(0f, 0f, 1280f, 720f);

    /// <summary>Raised when the size changed.</summary>
    public static event Action? Resized;

    /// <summary>Whether the game is in full screen mode. Changes are stored for the next start.</summary>
    public static bool FullScreen
    {
        get => NativeWindow.IsOpen && (SDL_GetWindowFlags(NativeWindow.Handle) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set
        {
            if (!NativeWindow.IsOpen || value == FullScreen)
                return;
            SDL_SetWindowFullscreen(NativeWindow.Handle, value);
            // Wait for the change, which takes a moment on some systems.
            SDL_SyncWindow(NativeWindow.Handle);
            if (FullScreen != value)
                Log.Warning("Screen: the system doesn't let the window change its size");
            Preferences.SetInt(FullScreenKey, FullScreen ? 1 : 0);
        }
    }

    internal static bool WasFullScreen => Preferences.GetInt(FullScreenKey) != 0;

    /// <summary>Whether the display is kept from turning off.</summary>
    public static bool PreventsSleep
    {
        get => _preventsSleep;
        set
        {
            if (_preventsSleep == value)
                return;
            _preventsSleep = value;
            if (!NativeWindow.IsOpen)
                return;
            if (value)
                SDL_DisableScreenSaver();
            else
                SDL_EnableScreenSaver();
        }
    }

    /// <summary>Resizes the window. Without a window, only changes the screen's size.</summary>
    public static void SetSize(int width, int height)
    {
        if (NativeWindow.IsOpen)
            SDL_SetWindowSize(NativeWindow.Handle, width, height);
        else
            Apply(width, height, 0f, new Rect(0f, 0f, width, height));
    }

    /// <summary>Returns a copy of the current screen.</summary>
    public static Texture Capture()
    {
        var picture = new Texture(Width, Height) { Name = "Screen" };
        var pixels = new Color32[Width * Height];
        GraphicsDevice.Current.Read(null, 0, 0, Width, Height, pixels);
        foreach (ref Color32 pixel in pixels.AsSpan())
            pixel.A = 255;
        picture.SetPixels(pixels);
        return picture;
    }

    /// <summary>Draws the current frame again at a multiple of the screen's width and height, and returns the picture.</summary>
    public static Texture Capture(int timesLarger)
    {
        int width = Width;
        int height = Height;
        try
        {
            Width = width * timesLarger;
            Height = height * timesLarger;
            UiUpdate.Run();
            DrawingStage.Run(isShown: false);
            return Capture();
        }
        finally
        {
            Width = width;
            Height = height;
        }
    }

    internal static void Measure()
    {
        if (!NativeWindow.IsOpen)
            return;
        int width;
        int height;
        SDL_GetWindowSizeInPixels(NativeWindow.Handle, &width, &height);
        SDL_DisplayMode* mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(NativeWindow.Handle));
        if (mode != null && mode->refresh_rate > 0f)
            RefreshRate = mode->refresh_rate;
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
        Width = width;
        Height = height;
        Dpi = dpi;
        SafeArea = safeArea;
        if (changed)
            Guard.InvokeEach(Resized);
    }
}
