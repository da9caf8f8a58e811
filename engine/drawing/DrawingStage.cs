using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The stage of a frame that draws: every camera in depth order, then the finished picture.</summary>
internal static class DrawingStage
{
    private static GL? _gl;

    public static void Start(GameOptions options)
    {
        if (!options.HasWindow)
        {
            Screen.SetSize(options.Width, options.Height);
            return;
        }
        NativeWindow.Open(options);
        Screen.Measure();
        _gl = GL.GetApi(NativeWindow.FindFunction);
    }

    public static void Run()
    {
        if (_gl is null) return;
        _gl.ClearColor(0f, 0f, 0f, 1f);
        _gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        if (!GameLoop.IsPaused) NativeWindow.Present(Clock.TargetFrameRate > 0 ? 0 : 1);
    }

    public static void Stop()
    {
        _gl = null;
        if (NativeWindow.IsOpen) NativeWindow.Close();
    }
}
