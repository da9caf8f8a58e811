using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Logs the errors of the X server, which would end the game by default. If the connection is lost, the game still ends, but saves first.
/// </summary>
internal static unsafe class XErrors
{
    [StructLayout(LayoutKind.Sequential)]
    private struct XErrorEvent
    {
        public int Type;
        public nint Display;
        public nuint ResourceId;
        public nuint Serial;
        public byte ErrorCode;
        public byte RequestCode;
        public byte MinorCode;
    }

    /// <summary>Installs the error handlers. Call this again after each connection to the display.</summary>
    public static void InstallHandlers()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libX11.so.6", out nint library))
            return;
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

    /// <summary>Called when the connection to the display is lost. The process ends when this returns.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int OnConnectionLost(nint display)
    {
        Log.Warning("[Window] The connection to the display was lost");
        GameLoop.SaveAndStop();
        return 0;
    }
}
