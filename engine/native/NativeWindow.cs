using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The game's one window and its OpenGL context.</summary>
internal static unsafe class NativeWindow
{
    /// <summary>The largest part of the screen that a scaled window may take, to leave room for its title bar.</summary>
    private const float MaxScreenShare = 0.9f;

    private static SDL_Window* _window;
    private static SDL_GLContextState* _context;
    private static int _swapInterval = int.MinValue;

    public static bool IsOpen => _window != null;
    public static SDL_Window* Handle => _window;

    /// <summary>Opens the window. Throws an exception with a readable reason if that fails.</summary>
    public static void Open(GameOptions options)
    {
        // Report each press only once, either as a finger or as the mouse.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
        SDL_SetHint(SDL_HINT_VIDEO_MINIMIZE_ON_FOCUS_LOSS, "0");
        // Don't quit when the window is closed, because the game may ask for confirmation first.
        SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");
        SDL_SetAppMetadata(options.Title, "1.0", "kivo");
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new InvalidOperationException($"No display to open a window on: {SDL_GetError()}.");
        XErrors.InstallHandlers();

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        int flags = (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG;
        if (options.ReportDrawingFaults)
            flags |= (int)SDL_GLContextFlag.SDL_GL_CONTEXT_DEBUG_FLAG;
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, flags);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);

        SDL_WindowFlags look =
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (options.FullScreen ?? Screen.WasFullScreen)
            look |= SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        SDL_DisplayID display = SDL_GetPrimaryDisplay();
        SDL_Rect screen;
        if (!SDL_GetDisplayUsableBounds(display, &screen))
            screen = new SDL_Rect { w = options.Width, h = options.Height };
        // Enlarge the window on high-resolution displays. Where sizes are in points, as on Wayland, the scale is 1.
        float room = MaxScreenShare * Math.Min(screen.w / (float)options.Width, screen.h / (float)options.Height);
        float scale = Math.Clamp(SDL_GetDisplayContentScale(display), 1f, Math.Max(1f, room));
        // Keep the window within the screen.
        _window = SDL_CreateWindow(
            options.Title,
            Math.Min((int)(options.Width * scale), screen.w),
            Math.Min((int)(options.Height * scale), screen.h),
            look
        );
        _context = _window == null ? null : SDL_GL_CreateContext(_window);
        if (_context == null)
        {
            string reason = SDL_GetError() ?? "";
            Close();
            throw new InvalidOperationException($"This game needs a graphics driver with OpenGL 3.3 or newer: {reason}.");
        }
        SDL_GL_MakeCurrent(_window, _context);
        SessionEnd.Register(_window);
    }

    public static nint FindFunction(string name) => SDL_GL_GetProcAddress(name);

    /// <summary>Presents the finished image after this many display refreshes.</summary>
    public static void Present(int refreshes)
    {
        if (_swapInterval != refreshes)
            SDL_GL_SetSwapInterval(_swapInterval = refreshes);
        SDL_GL_SwapWindow(_window);
    }

    public static void Close()
    {
        if (_context != null)
            SDL_GL_DestroyContext(_context);
        if (_window != null)
            SDL_DestroyWindow(_window);
        _context = null;
        _window = null;
        _swapInterval = int.MinValue;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
