namespace Zorvik.Common;

/// <summary>Also stores the engine's values, and lists of bytes and of vectors in one go.</summary>
public class EngineBaseDtdBinder : DtdReflectionBinder
{
    public EngineBaseDtdBinder() => AddEngineValues();

    protected override void AddListType()
    {
        AddPlainLists();
        base.AddListType();
    }
}

/// <summary>The serializer for data that holds the engine's values but none of its objects.</summary>
public class EngineBaseDtdSerializer() : DtdSerializer(new EngineBaseDtdBinder());

/// <summary>Like <see cref="DtdTools"/>, with the engine's values.</summary>
public static class EngineBaseDtdTools
{
    /// <summary>A new one on every use.</summary>
    public static DtdSerializer Serializer => new EngineBaseDtdSerializer();

    public static byte[] Serialize<T>(T instance) => Serializer.Serialize(instance);
    public static T? Deserialize<T>(byte[] content) => Serializer.Deserialize<T>(content);
}
