using System.Collections.Concurrent;

namespace Engine;

/// <summary>What takes the place of pictures, sounds and meshes that can't be found: something plainly wrong to see or hear.</summary>
internal static class StandIns
{
    private static readonly ConcurrentDictionary<Type, EngineObject> _made = new();

    /// <summary>What takes the place of an asset of a type. None for types without bulk data: those references stay empty.</summary>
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
