namespace Zorvik.Common;

/// <summary>Serializes object graphs that refer to engine objects. These are kept in a list beside the data.</summary>
public class EngineDtdSerializer(bool buildMode, bool inGameEditor, int version)
    : DtdSerializer(new EngineDtdBinder(buildMode, inGameEditor, version))
{
    /// <summary>The engine objects that the data refers to. Writing fills the list, and reading needs the same list.</summary>
    public List<EngineObject> EngineObjects { get; set; } = [];

    public override byte[] Serialize<T>(T instance)
    {
        ((EngineDtdBinder)Binder).ClearEngineObjects();
        EngineObjects.Clear();
        return base.Serialize(instance);
    }

    /// <summary>Returns a deep copy of the program's own objects. Engine objects aren't copied.</summary>
    public static T? Clone<T>(T instance)
    {
        var writer = new EngineDtdSerializer(buildMode: false, inGameEditor: false, version: 1);
        var reader = new EngineDtdSerializer(buildMode: false, inGameEditor: false, version: 1) { EngineObjects = writer.EngineObjects };
        return reader.Deserialize<T>(writer.Serialize(instance));
    }
}
