using System.Runtime.CompilerServices;

namespace Zorvik.MemoryProfiler;

/// <summary>
/// Checks whether a class is already initialised. Reading a static field would initialise the class, which could change the state of the game.
/// </summary>
internal static unsafe class ClassState
{
    /// <summary>Offset of a pointer in the runtime's method table, in bytes. The pointer leads to the flags of the class.</summary>
    private const int MutablePartOffset = 32;
    private const uint InitializedFlag = 1;

    /// <summary>Whether the runtime has the expected memory layout. Otherwise all classes are treated as initialised.</summary>
    private static readonly bool _isRuntimeSupported =
        sizeof(nint) == 8 && Environment.Version.Major == 10 && Read(typeof(string)) && !Read(typeof(UninitializedSample));

    public static bool IsInitialized(Type type) => !_isRuntimeSupported || Read(type);

    private static bool Read(Type type) => (**(uint**)(type.TypeHandle.Value + MutablePartOffset) & InitializedFlag) != 0;

    private static class UninitializedSample
    {
        public static readonly object Something = RuntimeHelpers.GetUninitializedObject(typeof(object));
    }
}
