namespace Zorvik.Common;

/// <summary>A binder that also supports the engine's value types. Lists of bytes and of 4D vectors have a faster encoding.</summary>
public class EngineBaseDtdBinder : DtdReflectionBinder
{
    public EngineBaseDtdBinder() => AddEngineValues();

    protected override void AddListType()
    {
        AddPlainLists();
        base.AddListType();
    }
}

/// <summary>A serializer for data with the engine's value types but without engine objects.</summary>
public class EngineBaseDtdSerializer() : DtdSerializer(new EngineBaseDtdBinder());

/// <summary>Stores and loads single objects. Unlike <see cref="DtdTools"/>, this class also supports the engine's value types.</summary>
public static class EngineBaseDtdTools
{
    /// <summary>Returns a new serializer at each use.</summary>
    public static DtdSerializer Serializer => new EngineBaseDtdSerializer();

    public static byte[] Serialize<T>(T instance) => Serializer.Serialize(instance);

    public static T? Deserialize<T>(byte[] content) => Serializer.Deserialize<T>(content);
}
