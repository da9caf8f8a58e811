/// <summary>The scenes that ship with the game, apart from the circuits.</summary>
public static class SceneNames
{
    public const string PreStart = "PreStart", StartLevel = "StartLevel";
    public const string TermsOfUse = "TermsOfUse", SavegameExplanatory = "SavegameExplanatory";
    public const string MainMenu = "MainMenu", SingleRace = "SingleRace", Duel = "Duel", GrandPrix = "GrandPrix";
    public const string TimeAttack = "TimeAttack", Derby = "Derby", Sandbox = "Sandbox", CarDealer = "CarDealer", Map = "Map";
}
