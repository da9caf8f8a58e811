using Database;
using Purchase;
using Zorvik.Kivo.Player;
using Zorvik.Race;
using Zorvik.UI;

namespace Zorvik.Tests.Race;

/// <summary>A race that waits while the player looks for a moment in it.</summary>
public sealed class RewindTests : GameTest
{
    private readonly KivoPlayerProfile _player = new();
    private readonly Rewind _rewind;
    private readonly List<string> _told = [];

    public RewindTests()
    {
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game.Enabled = false;
        game.GetGameContext<Zorvik.GameManagement.IPlayerProfileGameContext>()!.PlayerProfile = _player;
        var catalog = DataAsset.Create<PurchaseCatalog>();
        catalog.Description = new PurchaseDescription { _customDescriptions = [new RewindUnitDescription()] };
        new SceneObject("database").AddComponent<DatabaseManager>().Catalogs = [catalog];
        _rewind = new SceneObject("race").AddComponent<Rewind>();
        _rewind.RewindBuyNeededEvent += () => _told.Add("buy");
        _rewind.RewindStartEndEvent += (started, left, consumed) => _told.Add($"{started} {left} {consumed}");
        VehicleManager.Instance.IsRewinding = true;
        VehicleManager.Instance.RewindCoefficient = 1f;
        GameLoop.Step();
    }

    /// <summary>A step of 0.2 takes half a second, and less at the end of what is kept.</summary>
    [Theory]
    [InlineData(0.9f, true, 0.25f, 1f)]
    [InlineData(0.1f, false, 0.25f, 0f)]
    [InlineData(0.5f, false, 0.5f, 0.3f)]
    [InlineData(0f, false, 0f, 0f)]
    public void FastStepsStayWithinWhatIsKept(float from, bool isForward, float seconds, float to)
    {
        _rewind.GoTo(from);
        if (isForward) _rewind.FastForward();
        else _rewind.FastRewind();
        StepFrames((int)(seconds * 60f) / 2);
        if (seconds > 0f) Assert.NotEqual(to, VehicleManager.Instance.RewindCoefficient, 0.05f);
        StepFrames((int)(seconds * 60f) / 2 + 2);
        Assert.Equal(to, VehicleManager.Instance.RewindCoefficient, 0.001f);
    }

    [Fact]
    public void TheRaceGoesOnOnceThatIsPaid()
    {
        _rewind.IsRewinding = true;
        _rewind.EndRewind();
        Assert.Empty(_told);
        _rewind.GoTo(0.5f);
        GameLoop.Step();
        _rewind.EndRewind();
        Assert.Equal(["buy"], _told);
        Assert.True(_rewind.IsRewinding);
        _player.WalletProfile.Rewinds = 2f;
        _rewind.EndRewind();
        Assert.Equal(["buy", "False 1 True"], _told);
        Assert.Equal((1f, 1, false, false), (_player.WalletProfile.Rewinds, _rewind.RewindsConsumedDuringRace, _rewind.IsRewinding, _rewind.IsActive));
    }
}
