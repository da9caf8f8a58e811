using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The X server answers a question about a window that has just gone with an error, and by default an error ends the program. A window
/// manager or another program may close windows at any moment, so here errors are only told. Who logs out takes the server away; that
/// ends the program all the same, but not before the game has saved.
/// </summary>
internal static unsafe class XErrors
{
    [StructLayout(LayoutKind.Sequential)]
    private struct XErrorEvent
    {
        public int Type;
        public nint Display;
        public nuint ResourceId, Serial;
        public byte ErrorCode, RequestCode, MinorCode;
    }

    /// <summary>Call it whenever the connection to the display was made anew. Does nothing where there is no X server.</summary>
    public static void InstallHandlers()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libX11.so.6", out nint library)) return;
        if (NativeLibrary.TryGetExport(library, "XSetErrorHandler", out nint setHandler))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<nint, XErrorEvent*, int>, nint>)setHandler)(&OnError);
        if (NativeLibrary.TryGetExport(library, "XSetIOErrorHandler", out nint setLastHandler))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<nint, int>, nint>)setLastHandler)(&OnConnectionLost);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int OnError(nint display, XErrorEvent* error)
    {
        Log.Warning($"[Window] The display refused request {error->RequestCode}.{error->MinorCode}: error {error->ErrorCode}");
        return 0;
    }

    /// <summary>The program ends when this returns.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int OnConnectionLost(nint display)
    {
        Log.Warning("[Window] The display has gone");
        GameLoop.SaveAndStop();
        return 0;
    }
}
