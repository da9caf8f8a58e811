namespace Engine;

/// <summary>
/// Marks a plain class or struct whose authored fields are stored inside the component, asset or list that holds it.
/// Every stored class has a constructor without parameters, which may be private.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class StorableAttribute : Attribute;

/// <summary>
/// An asset with bulk data (pixels, vertices, samples) that lies in a file of its own beside the bundle's objects.
/// Its authored fields are stored like any other object's, and set after the bulk data is read.
/// </summary>
public interface IPayload
{
    /// <summary>The ending of the file: "png", "mesh", "wav".</summary>
    string PayloadKind { get; }

    void WritePayload(Stream target);

    /// <summary>Fills a new asset; on a worker thread when it is loaded in the background.</summary>
    void ReadPayload(byte[] content);

    /// <summary>Takes over the bulk data of an asset of the same type, which stays as it is.</summary>
    void CopyPayload(EngineObject original);

    /// <summary>The file is missing or damaged: become something that everyone sees or hears to be wrong.</summary>
    void BecomeStandIn();
}
