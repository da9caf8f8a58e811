namespace Zorvik.Common;

/// <summary>The root of a stored object graph that is prepared for storing and converted from older versions after loading.</summary>
public interface IVersionable
{
    void OnBeforeSerialize();

    /// <param name="version">The version of the stored data.</param>
    void OnAfterDeserialize(int version);
}
