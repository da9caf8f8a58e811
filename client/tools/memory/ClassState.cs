using System.Runtime.CompilerServices;

namespace Zorvik.MemoryProfiler;

/// <summary>
/// Whether a class is in use yet. Reading a static field of one that isn't would run its first steps, which may make a singleton or join a
/// list: the game would be another one after one has looked at it.
/// </summary>
internal static unsafe class ClassState
{
    /// <summary>In the runtime's description of a class: where the address of its changing part stands, and in that the bit for "has begun".</summary>
    private const int ChangingPart = 32;
    private const uint InitializedFlag = 1;

    /// <summary>Another runtime may describe classes in another way. Then all count as begun.</summary>
    private static readonly bool _isRuntimeSupported = sizeof(nint) == 8 && Environment.Version.Major == 10 && Read(typeof(string)) && !Read(typeof(UninitializedSample));

    public static bool HasBegun(Type type) => !_isRuntimeSupported || Read(type);

    private static bool Read(Type type) => (**(uint**)(type.TypeHandle.Value + ChangingPart) & InitializedFlag) != 0;

    private static class UninitializedSample
    {
        public static readonly object Something = RuntimeHelpers.GetUninitializedObject(typeof(object));
    }
}
