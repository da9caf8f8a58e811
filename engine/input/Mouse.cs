using static SDL.SDL3;

namespace Engine;

/// <summary>The state of the mouse in this frame, in pixels from the bottom left. Buttons: 0 left, 1 right, 2 middle.</summary>
public static unsafe class Mouse
{
    public const int Left = 0;
    public const int Right = 1;
    public const int Middle = 2;

    private const int ButtonCount = 5;
    private const float AxisPerPixel = 0.05f;
    private const float AxisPerNotch = 0.1f;

    private static readonly Vector2 _offScreen = new(-1f, -1f);
    private static readonly ButtonStates _buttons = new(ButtonCount);

    private static bool _isShown = true;
    private static bool _staysInWindow;

    /// <summary>Whether the cursor is visible.</summary>
    public static bool IsShown
    {
        get => _isShown;
        set
        {
            if (_isShown == value)
                return;
            _isShown = value;
            if (!NativeWindow.IsOpen)
                return;
            if (value)
                SDL_ShowCursor();
            else
                SDL_HideCursor();
        }
    }

    /// <summary>Whether the cursor is confined to the window.</summary>
    public static bool StaysInWindow
    {
        get => _staysInWindow;
        set
        {
            if (_staysInWindow == value)
                return;
            _staysInWindow = value;
            if (NativeWindow.IsOpen)
                SDL_SetWindowMouseGrab(NativeWindow.Handle, value);
        }
    }

    public static Vector2 Position { get; private set; } = _offScreen;

    /// <summary>Movement since the last frame, in pixels.</summary>
    public static Vector2 Delta { get; private set; }

    /// <summary>Movement of the wheel in notches; up and right are positive.</summary>
    public static Vector2 Scroll { get; private set; }

    /// <summary>Movement and wheel scaled for use as control axes. Quick movements reach values of several units.</summary>
    public static Vector2 MoveAxes => Delta * AxisPerPixel;
    public static float WheelAxis => Scroll.Y * AxisPerNotch;

    public static bool IsHeld(int button) => _buttons.IsHeld(button);

    public static bool WasPressed(int button) => _buttons.WasPressed(button);

    public static bool WasReleased(int button) => _buttons.WasReleased(button);

    internal static void BeginFrame()
    {
        _buttons.BeginFrame();
        Scroll = Vector2.Zero;
        Delta = Vector2.Zero;
    }

    internal static void Handle(in InputEvent what)
    {
        switch (what.Kind)
        {
            case InputKind.MouseMove:
                MoveTo(what.Position);
                break;
            case InputKind.MouseDown or InputKind.MouseUp:
                MoveTo(what.Position);
                _buttons.Set(what.Code, what.Kind == InputKind.MouseDown);
                break;
            case InputKind.Wheel:
                Scroll += what.Position;
                break;
            case InputKind.FocusLost:
                _buttons.ReleaseAll();
                break;
        }
    }

    internal static void Reset()
    {
        _buttons.Reset();
        Position = _offScreen;
        Scroll = Vector2.Zero;
        Delta = Vector2.Zero;
        IsShown = true;
        StaysInWindow = false;
    }

    private static void MoveTo(Vector2 position)
    {
        if (Position != _offScreen)
            Delta += position - Position;
        Position = position;
    }
}
