/// <summary>A record that has its own game-data file and shares the file's id.</summary>
public interface IUnique
{
    int UniqueID { get; }
}
