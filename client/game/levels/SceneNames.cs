/// <summary>The scenes that ship with the game, apart from the circuits.</summary>
public static class SceneNames
{
    /// <summary>
    /// SceneManager looks levels up by name through LevelManager. A loaded level that GetLevel
    /// can't return with a root object is logged and skipped, so a changed value here must match
    /// the level's real name.
    /// </summary>
    public const string PreStart = "PreStart";
    public const string StartLevel = "StartLevel";
    public const string TermsOfUse = "TermsOfUse";
    public const string SavegameExplanatory = "SavegameExplanatory";
    public const string MainMenu = "MainMenu";
    public const string SingleRace = "SingleRace";
    public const string Duel = "Duel";
    public const string GrandPrix = "GrandPrix";
    public const string TimeAttack = "TimeAttack";
    public const string Derby = "Derby";
    public const string Sandbox = "Sandbox";
    public const string CarDealer = "CarDealer";
    public const string Map = "Map";
}
