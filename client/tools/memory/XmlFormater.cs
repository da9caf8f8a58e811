using System.Xml;

namespace Zorvik.MemoryProfiler;

/// <summary>Writes a tree as nested elements.</summary>
public sealed class XmlFormater : IFormater
{
    private readonly XmlWriter writer;

    public XmlFormater(string filePath) => writer = Tools.CreateXmlWriter(filePath, Tools.DefaultFolder);

    public override void PushItem(Item item) => Open(item, "");

    public override void PushItem(ItemRef itemRef) => Open(itemRef.Item, itemRef.Field);

    public override void PushItem(string? text) => writer.WriteStartElement(FormatXmlName(text ?? ""));

    public override void PopItem() => writer.WriteEndElement();

    public override void Close() => writer.Dispose();

    /// <summary>Replaces characters that aren't allowed in XML names. Type names contain many of them.</summary>
    public static string FormatXml(string text)
    {
        return string.Create(text.Length, text, static (into, from) =>
        {
            for (int i = 0; i < into.Length; i++)
                into[i] = XmlConvert.IsNCNameChar(from[i]) ? from[i] : '_';
        });
    }

    /// <summary>Returns a valid element name, which can't begin with a digit.</summary>
    public static string FormatXmlName(string text) =>
        FormatXml(text) is { Length: > 0 } name && XmlConvert.IsStartNCNameChar(name[0]) ? name : "_" + FormatXml(text);

    public static string FormatXmlField(string text) => FormatXml(text);

    private void Open(Item item, string field)
    {
        writer.WriteStartElement(FormatXmlName(item.IsNull ? item.Name + "(null)" : item.Name));
        if (field.Length > 0)
            writer.WriteAttributeString("Field", FormatXmlField(field));
        if (item.Context is not null)
            writer.WriteAttributeString("Context", item.Context.ToString());
    }
}
