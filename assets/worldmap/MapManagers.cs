using AutoLevel;
using NewContent;
using Zorvik.Assets.Startup;

namespace Zorvik.Assets.WorldMap;

/// <summary>
/// The career's managers for the map and its races: leaderboards, rivals that improve with the player, new content, and information about other
/// players.
/// </summary>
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
