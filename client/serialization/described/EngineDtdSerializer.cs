namespace Zorvik.Common;

/// <summary>Stores object graphs that refer to engine objects: those stay in a list that the caller keeps beside the data.</summary>
public class EngineDtdSerializer(bool buildMode, bool inGameEditor, int version) : DtdSerializer(new EngineDtdBinder(buildMode, inGameEditor, version))
{
    /// <summary>Filled by writing. Reading needs the very list that the writer filled.</summary>
    public List<EngineObject> EngineObjects { get; set; } = [];

    public override byte[] Serialize<T>(T instance)
    {
        ((EngineDtdBinder)Binder).ClearEngineObjects();
        EngineObjects.Clear();
        return base.Serialize(instance);
    }

    /// <summary>A deep copy of the program's own objects; engine objects in it are the same ones.</summary>
    public static T? Clone<T>(T instance)
    {
        var writer = new EngineDtdSerializer(buildMode: false, inGameEditor: false, version: 1);
        var reader = new EngineDtdSerializer(buildMode: false, inGameEditor: false, version: 1) { EngineObjects = writer.EngineObjects };
        return reader.Deserialize<T>(writer.Serialize(instance));
    }
}
