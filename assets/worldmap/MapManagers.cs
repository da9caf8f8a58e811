using AutoLevel;
using NewContent;
using Zorvik.Assets.Startup;

namespace Zorvik.Assets.WorldMap;

/// <summary>What the career needs on the map and in its races: boards, rivals that grow with the player, an eye on what is new, and who other players are.</summary>
internal sealed class MapManagers : IStartManagers
{
    public static int Order => -10;

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<LeaderBoardManager>();
        start.Managers.AddComponent<AIAutoLevelManager>();
        start.Managers.AddComponent<NewContentManager>();
        start.Managers.AddComponent<NewEventsManager>();
        start.Managers.AddComponent<PlayerInfoManager>();
    }
}
