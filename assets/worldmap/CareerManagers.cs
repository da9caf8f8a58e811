using AutoLevel;
using NewContent;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;

namespace Zorvik.Assets.WorldMap;

/// <summary>What the career needs on the map and in its races: boards, rivals that grow with the player, and an eye on what is new.</summary>
internal sealed class CareerManagers : IStartManagers
{
    public static int Order => -10;

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<LeaderBoardManager>();
        start.Managers.AddComponent<AIAutoLevelManager>();
        start.Managers.AddComponent<NewContentManager>();
        start.Managers.AddComponent<NewEventsManager>();
        // What it shows of a player lies on his row, on any screen.
        UiKit.Box(start.Screen("Player card", ScreenOrders.BehindMenus), "Manager").SceneObject.AddComponent<PlayerInfoManager>();
    }
}
