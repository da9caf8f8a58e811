using System.Xml;

namespace Zorvik.MemoryProfiler;

/// <summary>Writes plain lists of the engine's objects by type.</summary>
public sealed class EngineDumper : TrueSingleton<EngineDumper>
{
    private const string ResourcesFile = "Resources.xml";
    private const string LoadedFile = "books.xml";
    private const string Levels = "Levels";
    private const string Components = "Components";

    /// <summary>Writes all objects that are registered with the engine, including assets and hidden objects.</summary>
    public void DumpResources()
    {
        using XmlWriter writer = Tools.CreateXmlWriter(ResourcesFile, Tools.DefaultFolder);
        WriteGroups(writer, LiveObjects.FindAll());
    }

    /// <summary>Writes the objects in scenes. Root objects, persistent objects and their components are also logged.</summary>
    public void Dump()
    {
        using XmlWriter writer = Tools.CreateXmlWriter(LoadedFile, Tools.DefaultFolder);
        var collected = new HashSet<object>(LiveObjects.FindBelowRoots(), ReferenceEqualityComparer.Instance);
        List<EngineObject> loaded = LiveObjects.FindInScenes();
        foreach (EngineObject each in loaded)
            if (collected.Add(each))
                Log.Info(each.ToString());
        WriteGroups(writer, loaded);
    }

    /// <summary>Writes the objects in scenes. The components of the game and the UI form a separate list.</summary>
    public void DumpAkaEngine()
    {
        using XmlWriter writer = Tools.CreateXmlWriter(LoadedFile, Tools.DefaultFolder);
        WriteEmpty(writer, Levels);
        List<EngineObject> all = LiveObjects.FindInScenes();
        var known = new HashSet<object>(all, ReferenceEqualityComparer.Instance);
        all.AddRange(LiveObjects.FindBelowRoots().Where(known.Add));
        List<EngineObject> scripts = all.FindAll(static each => EngineObjectParser.IsScript(GetKind(each)));
        WriteGroups(writer, all.Where(static each => !EngineObjectParser.IsScript(GetKind(each))));
        WriteGroup(writer, Components, scripts);
    }

    /// <summary>Returns an object's type, or <see cref="EngineObject"/> if the object was destroyed but is still registered.</summary>
    internal static Type GetKind(EngineObject each) => each ? each.GetType() : typeof(EngineObject);

    private static void WriteGroups(XmlWriter writer, IEnumerable<EngineObject> objects)
    {
        foreach (IGrouping<Type, EngineObject> group in objects.GroupBy(GetKind).OrderBy(static group => group.Key.Name))
            if (group.Key != typeof(EngineObject))
                WriteGroup(writer, group.Key.FullName!, [.. group]);
    }

    private static void WriteGroup(XmlWriter writer, string name, List<EngineObject> group)
    {
        writer.WriteStartElement(XmlFormater.FormatXmlName(name), $"Count {group.Count}");
        foreach (EngineObject each in group.OrderBy(static each => each.Name))
            WriteEmpty(writer, each.ToString());
        writer.WriteEndElement();
    }

    private static void WriteEmpty(XmlWriter writer, string name)
    {
        writer.WriteStartElement(XmlFormater.FormatXmlName(name));
        writer.WriteEndElement();
    }
}
