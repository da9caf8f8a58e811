/// <summary>Cars driven by the game itself could leave ghosts. They don't: all ghosts are of players.</summary>
public static class GhostGeneratorManager
{
    public static bool IsEnabled => false;

    public static void SetChampionship(int uniqueID)
    {
    }
}
