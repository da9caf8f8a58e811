/// <summary>An object with a numeric ID.</summary>
public interface IUnique
{
    int UniqueID { get; }
}
