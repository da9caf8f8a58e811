using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.Tests.Game;

namespace Zorvik.Tests.Tutorial;

/// <summary>All lessons of a newcomer, with whatever he holds in his hands.</summary>
public sealed class LessonPlayTests : NewcomerTest
{
    /// <summary>Keys and mouse can do it, too: each takes some seconds.</summary>
    [Theory]
    [InlineData("pad")]
    [InlineData("finger")]
    public void OneDeviceLeadsThroughAllLessons(string device)
    {
        Begin(device);
        Learn();
        Hand.Choose("Single race");
        Assert.Equal("ADA", KivoPlayerProfile.Current!.Nickname);
    }
    /// <summary>His second blueprint lies beside the first, and has the copies all the same.</summary>
    [Fact]
    public void WhoDrivesOnBeforeHisFirstResearchLearnsAllOfItAfterwards()
    {
        Begin("keys");
        Learn(research: 2);
    }
}
