using AutoLevel;
using NewContent;
using Zorvik.Assets.Startup;

namespace Zorvik.Assets.WorldMap;

/// <summary>Managers for the career's map and races, such as leaderboards and information about other players.</summary>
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
