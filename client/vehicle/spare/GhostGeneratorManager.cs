/// <summary>Would generate ghosts with AI cars. Always disabled, because all ghosts are recorded by players.</summary>
public static class GhostGeneratorManager
{
    public static bool IsEnabled => false;

    public static void SetChampionship(int uniqueID) { }
}
