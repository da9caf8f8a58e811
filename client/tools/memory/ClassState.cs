using System.Runtime.CompilerServices;

namespace Zorvik.MemoryProfiler;

/// <summary>
/// Checks whether a class is already initialised. Reading a static field of an uninitialised class would run its static constructor, which may
/// create a singleton or register something, and so change the state of the game.
/// </summary>
internal static unsafe class ClassState
{
    /// <summary>
    /// The runtime's method table of a class contains a pointer to mutable data. These are the pointer's offset, and the flag in that data for
    /// initialised classes.
    /// </summary>
    private const int MutablePartOffset = 32;
    private const uint InitializedFlag = 1;

    /// <summary>Whether the runtime has the expected memory layout. Otherwise all classes are treated as initialised.</summary>
    private static readonly bool _isRuntimeSupported = sizeof(nint) == 8 && Environment.Version.Major == 10 && Read(typeof(string)) && !Read(typeof(UninitializedSample));

    public static bool IsInitialized(Type type) => !_isRuntimeSupported || Read(type);

    private static bool Read(Type type) => (**(uint**)(type.TypeHandle.Value + MutablePartOffset) & InitializedFlag) != 0;

    private static class UninitializedSample
    {
        public static readonly object Something = RuntimeHelpers.GetUninitializedObject(typeof(object));
    }
}
