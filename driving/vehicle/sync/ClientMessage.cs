/*
 * Adds a player's ID to the base message, directly after the type byte. Serialize and Deserialize
 * must keep the same order.
 */
using Zorvik.Serialization;

namespace Zorvik.Network;

/// <summary>A message about one player, or about the whole race if the ID is -1.</summary>
public class ClientMessage : Message
{
    /// <summary>
    /// One type byte plus four ID bytes: 5.
    /// </summary>
    public new const int DataBufferSize = Message.DataBufferSize + sizeof(int);

    private int _id = -1;

    public ClientMessage(MessageType type, int id, bool isReliable, bool isTemporary, int dataBufferSize)
        : base(type, isReliable, isTemporary, dataBufferSize) => _id = id;

    /// <summary>
    /// The base constructor calls Deserialize, which sets _id. Field initialisers run earlier, so
    /// -1 doesn't overwrite it.
    /// </summary>
    public ClientMessage(byte[] dataBuffer)
        : base(dataBuffer) { }

    public int Id => _id;

    public virtual void SetId(int id) => _id = id;

    public override string ToString() => $"{GetType().FullName}id: {_id}";

    protected override void Serialize(SerializationWriter writer)
    {
        base.Serialize(writer);
        writer.Write(_id);
    }

    protected override void Deserialize(SerializationReader reader)
    {
        base.Deserialize(reader);
        _id = reader.ReadInt32();
    }
}
