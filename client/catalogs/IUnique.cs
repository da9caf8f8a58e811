/// <summary>A record that comes from a game-data file of its own and shares the file's number.</summary>
public interface IUnique
{
    int UniqueID { get; }
}
