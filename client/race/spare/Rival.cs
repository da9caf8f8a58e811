namespace Zorvik.Race;

/// <summary>Renames a racer to mark the car to beat.</summary>
public sealed class Rival : IDeletable
{
    private const string RivalName = "Rival";

    public Racer? Racer { get; private set; }

    public void AssignRacer(Racer racer)
    {
        Racer = racer;
        racer.Actor!.SceneObject.Name = racer.Actor.Nickname = RivalName;
    }

    public void Delete() => Racer = null;
}
