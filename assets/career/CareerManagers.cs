using Jobs;
using Zorvik.Assets.Startup;
using Zorvik.Notifications;
using Zorvik.Race;

namespace Zorvik.Assets.Career;

/// <summary>Components that handle the career's services while the game runs.</summary>
internal sealed class CareerManagers : IStartManagers
{
    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<CareerRuns>();
        start.Managers.AddComponent<PushMessagingManager>();
        start.Managers.AddComponent<JobsManager>();
    }
}
