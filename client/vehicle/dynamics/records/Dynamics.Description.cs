using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>The physical description of a vehicle: one block of bytes per kind of track.</summary>
public abstract partial class Dynamics
{
    private readonly byte[]?[] _modeDescriptionContents = new byte[]?[(int)DynamicsMode.Count];

    public byte[] GetDescriptionContent() => [];

    public bool TryDeserializeDescription(string descriptionName, byte[] descriptionContent, out bool isDescriptionContentOutdated)
    {
        isDescriptionContentOutdated = false;
        return false;
    }

    public byte[] _GetDescriptionContent() => [];

    public bool _TryDeserializeDescription(byte[] descriptionContent, out bool isDescriptionContentOutdated)
    {
        isDescriptionContentOutdated = false;
        return false;
    }

    public virtual void SerializeDescription(SerializationWriter writer) { }
    public virtual void DeserializeDescription(SerializationReader reader) { }
    public virtual void DeserializeOutdatedDescription(SerializationReader reader) { }
    public virtual void PostDeserializeDescription() { }
    public virtual void WriteDescriptionFile(TextWriter fileWriter) { }

    /// <summary>Stores a copy of one mode's description as another's.</summary>
    public void CopyMode(DynamicsMode fromMode, DynamicsMode toMode) =>
        _modeDescriptionContents[(int)toMode] = (byte[]?)_modeDescriptionContents[(int)fromMode]?.Clone();
}
