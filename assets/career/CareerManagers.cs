using Jobs;
using Zorvik.Assets.Startup;
using Zorvik.Notifications;
using Zorvik.Race;

namespace Zorvik.Assets.Career;

/// <summary>Adds the managers of the world map's career: race results, push messages and timed jobs.</summary>
internal sealed class CareerManagers : IStartManagers
{
    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<CareerRuns>();
        start.Managers.AddComponent<PushMessagingManager>();
        start.Managers.AddComponent<JobsManager>();
    }
}
