using System.Security;
using Zorvik.MemoryProfiler;

// Writes the references to XML files.
public static partial class HeapDumper
{
    private const string FilePattern = "HeapDumper_{0}.xml";
    private const string Root = "HeapDumper";
    private const string EndMark = "</";

    /// <summary>Maximum length of the reference chains to follow. Without a limit, a file can become huge.</summary>
    public static int MaxLevels { get; set; } = int.MaxValue;

    public static void DumpInstances(Type type)
    {
        List<(object Instance, string Text)> found = [];
        foreach (object instance in _instances.Keys)
            if (type.IsInstanceOfType(instance))
                found.Add((instance, Tools.GetText(instance)));
        DumpInstances([.. found.OrderBy(static each => each.Text).Select(static each => each.Instance)], type.Name);
    }

    public static void DumpInstances(List<object> instances, string fileName)
    {
        string path = FileManager.GetPersistentDataFilePath(null, Tools.FormatFileName(string.Format(null, FilePattern, fileName)));
        Log.Info(path);
        using var writer = new StreamWriter(path);
        writer.WriteLine("""<?xml version="1.0" encoding="utf-8"?>""");
        if (instances.Count == 0)
            return;
        writer.WriteLine($"<{Root}>");
        foreach (object instance in instances)
        {
            DumpParent(writer, instance, "", null, new HashSet<InstanceField>(new InstanceFieldEqualityComparer()), 0);
            writer.WriteLine();
            writer.WriteLine();
        }
        writer.WriteLine($"{EndMark}{Root}>");
    }

    /// <summary>Writes an object with the objects that reference it as children.</summary>
    public static void DumpParent(
        TextWriter writer,
        object instance,
        string fieldName,
        object? fieldValue,
        HashSet<InstanceField> visited,
        int depth
    )
    {
        var open = new Stack<(string Element, Parents Parents, int Next)>();
        Begin(instance, fieldName, fieldValue);
        while (open.TryPop(out (string Element, Parents Parents, int Next) top))
        {
            if (top.Next == top.Parents.Instances.Count)
            {
                Indent(open.Count);
                writer.WriteLine($"{EndMark}{top.Element}>");
                continue;
            }
            open.Push((top.Element, top.Parents, top.Next + 1));
            Begin(top.Parents.Instances[top.Next], top.Parents.FieldNames[top.Next], top.Parents.FieldValues[top.Next]);
        }

        void Begin(object holder, string field, object? value)
        {
            if (!visited.Add(new InstanceField(holder, field)))
                return;
            // Skip parents whose field is null by now. Static fields are recorded without a value and are also skipped.
            if (field.Length > 0 && (value is null || IsFieldNull(holder, field)))
                return;
            string element = XmlFormater.FormatXmlName(holder.GetType().ToString());
            string name = FormatName(Tools.GetText(holder));
            Indent(open.Count);
            writer.Write($"<{element}");
            if (name != element && IsValidName(name))
                Tell("name", name);
            if (field.Length > 0)
                Tell("field", field);
            string previousName = _instances.TryGetValue(holder, out Parents? parents) ? FormatName(parents.Name) : name;
            if (previousName != name && IsValidName(previousName))
                Tell("previousName", previousName);
            bool isFollowed = parents is { Instances.Count: > 0 } && open.Count < MaxLevels;
            writer.WriteLine(isFollowed ? ">" : "/>");
            if (isFollowed)
                open.Push((element, parents!, 0));
        }

        void Tell(string name, string text) => writer.Write($" {name} = \"{SecurityElement.Escape(text)}\"");

        void Indent(int level)
        {
            for (int i = depth + level; i > 0; i--)
                writer.Write('\t');
        }
    }

    private static bool IsFieldNull(object holder, string field) =>
        Tools.GetField(holder.GetType(), field) is { } own && own.GetValue(holder) is null;

    private static string FormatName(string text) => text.Replace('\n', ' ');

    private static bool IsValidName(string text) => !text.Contains(EndMark, StringComparison.Ordinal);

    /// <summary>An object, and the name of its field that references another object.</summary>
    public readonly record struct InstanceField(object instance, string field);

    public sealed class InstanceFieldEqualityComparer : IEqualityComparer<InstanceField>
    {
        public bool Equals(InstanceField x, InstanceField y) => ReferenceEquals(x.instance, y.instance) && x.field == y.field;

        public int GetHashCode(InstanceField obj) =>
            System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(obj.instance) ^ obj.field.GetHashCode();
    }
}
