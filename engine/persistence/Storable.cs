namespace Engine;

/// <summary>
/// Marks a plain class or struct that is stored as part of a component or asset. Classes need a constructor without parameters, which may be private.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class StorableAttribute : Attribute;

/// <summary>
/// An asset whose bulk data, such as pixels or samples, has its own file in the bundle. The authored fields are set after the bulk data was read.
/// </summary>
public interface IPayload
{
    /// <summary>The file's extension, for example "png".</summary>
    string PayloadKind { get; }

    void WritePayload(Stream target);

    /// <summary>Reads the bulk data into a new asset. Runs on a worker thread when loading in the background.</summary>
    void ReadPayload(byte[] content);

    /// <summary>Copies the bulk data of an asset of the same type.</summary>
    void CopyPayload(EngineObject original);

    /// <summary>Called when the file is missing or damaged. Turns the asset into a replacement, such as a magenta texture or a silent clip.</summary>
    void BecomeStandIn();
}
