using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.Tests.Game;

namespace Zorvik.Tests.Tutorial;

/// <summary>All lessons of a newcomer, with whatever he holds in his hands.</summary>
public sealed class LessonPlayTests : NewcomerTest
{
    /// <summary>Keys, mouse and finger can do it, too: each takes some seconds.</summary>
    [Theory]
    [InlineData("pad")]
    public void OneDeviceLeadsThroughAllLessons(string device)
    {
        Begin(device);
        Learn(afterFirst: () =>
        {
            // A race that this game doesn't know leaves him where he was.
            Scenes.FindComponent<TutorialRaceSelector>()!.StartSelectedRace(-5);
            ExpectError("is not in the catalog");
            StepFrames(60);
            GoOnToMenu();
            Forgive();
        });
        Hand.Choose("Single race");
        Assert.Equal("ADA", KivoPlayerProfile.Current!.Nickname);
    }
}
