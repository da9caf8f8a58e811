namespace Zorvik.Ai.Settings;

/// <summary>Settings that others find by a number, which authors choose.</summary>
public interface IUniqueAiSettings
{
    int UniqueID { get; }
}
