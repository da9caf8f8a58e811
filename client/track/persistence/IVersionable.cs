namespace Zorvik.Common;

/// <summary>The root of a stored object graph that prepares itself for storing, and brings older forms up to date after loading.</summary>
public interface IVersionable
{
    void OnBeforeSerialize();

    /// <param name="version">The version of the form that was stored.</param>
    void OnAfterDeserialize(int version);
}
