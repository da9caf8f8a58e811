using System.Collections.Concurrent;

namespace Engine;

/// <summary>Replacements for missing assets: a magenta image, a box as the mesh, an empty sound or an empty text.</summary>
internal static class StandIns
{
    private static readonly ConcurrentDictionary<Type, EngineObject> _made = new();

    /// <summary>Returns the replacement for a type of asset, or null for types other than textures, meshes, sounds and texts.</summary>
    public static EngineObject? For(Type type) =>
        type.IsAbstract || !type.IsAssignableTo(typeof(IPayload)) ? null : _made.GetOrAdd(type, Make);

    public static void Clear() => _made.Clear();

    private static EngineObject Make(Type type)
    {
        var made = (EngineObject)StoredType.Of(type).Create();
        made.Name = "Missing";
        made.MarkAsStoredAsset();
        ((IPayload)made).BecomeStandIn();
        return made;
    }
}
