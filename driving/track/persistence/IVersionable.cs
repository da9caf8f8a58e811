namespace Zorvik.Common;

/// <summary>The root of a stored object graph. It is notified before storing and after loading.</summary>
public interface IVersionable
{
    void OnBeforeSerialize();

    /// <param name="version">The version of the stored data.</param>
    void OnAfterDeserialize(int version);
}
