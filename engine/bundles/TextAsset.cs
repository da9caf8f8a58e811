using System.Text;

namespace Engine;

/// <summary>The raw content of a file, such as a table, a list or a text.</summary>
public sealed class TextAsset : EngineObject, IPayload
{
    public TextAsset(string name, byte[] bytes) => (Name, Bytes) = (name, bytes);

    private TextAsset() { }

    public byte[] Bytes { get; private set; } = [];
    public string Text => Encoding.UTF8.GetString(Bytes);

    string IPayload.PayloadKind => "txt";

    void IPayload.WritePayload(Stream target) => target.Write(Bytes);

    void IPayload.ReadPayload(byte[] content) => Bytes = content;

    void IPayload.CopyPayload(EngineObject original) => Bytes = ((TextAsset)original).Bytes;

    void IPayload.BecomeStandIn() => Bytes = [];
}
