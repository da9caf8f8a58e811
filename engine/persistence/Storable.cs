namespace Engine;

/// <summary>
/// Marks a plain class or struct whose authored fields are stored within the component, asset or list that contains it. Every stored class needs a
/// constructor without parameters, which may be private.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class StorableAttribute : Attribute;

/// <summary>
/// An asset with bulk data (pixels, vertices, samples), which is stored in a file of its own in the bundle. Its authored fields are stored like any
/// other object's, and set after the bulk data was read.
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
