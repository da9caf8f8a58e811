namespace Zorvik.Ai.Settings;

/// <summary>Settings that are found by an id, which authors choose.</summary>
public interface IUniqueAiSettings
{
    int UniqueID { get; }
}
