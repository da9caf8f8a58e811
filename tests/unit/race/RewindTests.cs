using Database;
using Network;
using Purchase;
using Zorvik.Kivo.Player;
using Zorvik.Race;
using Zorvik.Tests.Net;
using Zorvik.UI;

namespace Zorvik.Tests.Race;

/// <summary>A race that is paused while the player chooses the moment to rewind to.</summary>
public sealed class RewindTests : GameTest
{
    private readonly KivoPlayerProfile _player = new();
    private readonly Rewind _rewind;
    private readonly List<string> _received = [];

    public RewindTests()
    {
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game.Enabled = false;
        game.GetGameContext<Zorvik.GameManagement.IPlayerProfileGameContext>()!.PlayerProfile = _player;
        var catalog = DataAsset.Create<PurchaseCatalog>();
        var unit = new RewindUnitDescription();
        unit.SetDefaultPrice(Consumable.KivoTicket, 3f);
        catalog.Description = new PurchaseDescription { _customDescriptions = [unit] };
        new SceneObject("purchases").AddComponent<QuorPurchaseManager>();
        RequestHelper.Implementation = new DealerVisit.Seller();
        new SceneObject("database").AddComponent<DatabaseManager>().Catalogs = [catalog];
        _rewind = new SceneObject("race").AddComponent<Rewind>();
        _rewind.RewindBuyNeededEvent += () => _received.Add("buy");
        _rewind.RewindStartEndEvent += (started, left, consumed) => _received.Add($"{started} {left} {consumed}");
        VehicleManager.Instance.IsRewinding = true;
        VehicleManager.Instance.RewindCoefficient = 1f;
        StepFrames(1);
    }

    public override void Dispose()
    {
        RequestHelper.Implementation = null;
        base.Dispose();
    }

    /// <summary>A fast step covers 20% of the recording in half a second. Near the ends of the recording, steps are shorter.</summary>
    [Theory]
    [InlineData(0.9f, true, 0.25f, 1f)]
    [InlineData(0.1f, false, 0.25f, 0f)]
    [InlineData(0.5f, false, 0.5f, 0.3f)]
    [InlineData(0f, false, 0f, 0f)]
    public void FastRewindAndForwardStopAtTheEndsOfTheRecording(float from, bool isForward, float seconds, float to)
    {
        _rewind.GoTo(from);
        if (isForward)
            _rewind.FastForward();
        else
            _rewind.FastRewind();
        StepFrames((int)(seconds * 60f) / 2);
        if (seconds > 0f)
            Assert.NotEqual(to, VehicleManager.Instance.RewindCoefficient, 0.05f);
        StepFrames((int)(seconds * 60f) / 2 + 2);
        Assert.Equal(to, VehicleManager.Instance.RewindCoefficient, 0.001f);
    }

    /// <summary>During a fast step, the race can't be resumed. Afterwards it can, except from the present.</summary>
    [Theory]
    [InlineData(0.5f, false, null, true)]
    [InlineData(0.5f, false, 0.7f, true)]
    [InlineData(0.995f, true, null, false)]
    public void RaceCanBeResumedOnlyAfterAFastRewindStepHasEnded(float from, bool isForward, float? jump, bool isEnabled)
    {
        bool isUnlocked = false;
        _rewind.RewindUnlockedEvent += unlocked => isUnlocked = unlocked;
        _rewind.GoTo(from);
        StepFrames(1);
        if (isForward)
            _rewind.FastForward();
        else
            _rewind.FastRewind();
        Assert.False(isUnlocked);
        if (jump is { } value)
            _rewind.GoTo(value);
        StepFrames(40);
        Assert.Equal((isEnabled, isEnabled), (isUnlocked, _rewind.IsUnlocked));
    }

    [Fact]
    public void RaceResumesOnceTheRewindIsPaid()
    {
        _rewind.IsRewinding = true;
        _rewind.EndRewind();
        Assert.Empty(_received);
        _rewind.GoTo(0.5f);
        StepFrames(1);
        _rewind.EndRewind();
        Assert.Equal(["buy"], _received);
        Assert.True(_rewind.IsRewinding);
        _player.WalletProfile.ApplyCurrency(Consumable.KivoTicket, 8f, silent: true, raiseEvent: false);
        _rewind.EndRewind();
        Assert.Equal(["buy", "False 1 True"], _received);
        Assert.Equal(1f, _player.WalletProfile.Rewinds);
        Assert.Equal(1, _rewind.RewindsConsumedDuringRace);
        Assert.False(_rewind.IsRewinding);
        Assert.False(_rewind.IsActive);
    }

    [Fact]
    public void RepeatedPressPaysForTheRewindOnce()
    {
        var seller = new SlowSeller();
        RequestHelper.Implementation = seller;
        _player.WalletProfile.ApplyCurrency(Consumable.KivoTicket, 9f, silent: true, raiseEvent: false);
        _rewind.IsRewinding = true;
        _rewind.GoTo(0.5f);
        StepFrames(1);
        for (int i = 0; i < 3; i++)
            _rewind.EndRewind();
        Assert.Single(seller.PendingResponses)();
        Assert.Equal(2f, _player.WalletProfile.Rewinds);
        Assert.Equal(1, _rewind.RewindsConsumedDuringRace);
        Assert.False(_rewind.IsRewinding);
    }

    /// <summary>Dragging the slider slowly plays a sound. A jump or a move to the end doesn't.</summary>
    [Theory]
    [InlineData(0.5f, 0.47f, true)]
    [InlineData(0.5f, 0.3f, false)]
    [InlineData(0.98f, 1f, false)]
    public void OnlySlowSliderDragsPlayTheScrubbingSound(float from, float to, bool isHeard)
    {
        UIRewind panel = MakePanel();
        _rewind.GoTo(from);
        StepFrames(1);
        StepFrames(20);
        panel._sliderHandle.Sprite = null;
        panel.Slider.Value = to;
        Assert.Equal(to, VehicleManager.Instance.RewindCoefficient, 0.001f);
        Assert.Equal(isHeard, panel.IsScrubbing);
        Assert.Same(to == 1f ? panel._sliderRightSprite : panel._sliderCenterSprite, panel._sliderHandle.Sprite);
        StepFrames(20);
        Assert.False(panel.IsScrubbing);
    }

    private static UIRewind MakePanel()
    {
        var root = new SceneObject("Panel", typeof(UiRect));
        root.SetActive(false);
        var panel = root.AddComponent<UIRewind>();
        panel._slider = Part<Slider>(root);
        panel._validateButton = Part<Button>(root);
        panel._cancelButton = Part<Button>(root);
        panel._fastRewindButton = panel._cancelButton;
        panel._fastForwardButton = panel._cancelButton;
        panel._defaultButton = panel._cancelButton;
        panel._defaultAppearance = Part<CanvasGroup>(root);
        panel._sliderHandle = Part<Image>(root);
        panel._sliderLeftSprite = MakeSprite();
        panel._sliderCenterSprite = MakeSprite();
        panel._sliderRightSprite = MakeSprite();
        panel._panelRewindButton = (UiRect)panel._cancelButton.Transform;
        panel._shopPopUp = Part<Image>(root).SceneObject;
        root.SetActive(true);
        return panel;
    }

    private static Sprite MakeSprite() => new(new Texture(1, 1), new Rect(0f, 0f, 1f, 1f), Vector2.Zero);

    private static T Part<T>(SceneObject parent)
        where T : Component, new()
    {
        var part = new SceneObject(typeof(T).Name, typeof(UiRect));
        part.Transform.SetParent(parent.Transform, keepWorldPlace: false);
        return part.AddComponent<T>();
    }

    private sealed class SlowSeller() : ForwardingRequestHelper(new RequestHelper_backend()), IRequestHelper
    {
        public List<Action> PendingResponses { get; } = [];

        void IRequestHelper.PerformPurchase(
            QuorPurchaseContext[] contexts,
            Zorvik.Common.Player.IPlayerProfile profile,
            Action<bool, ConsumablesDictionary?, List<RewardList>?>? callback,
            TimeSpan? delay,
            QuorHttpRestRequestPool? requestPool
        ) => PendingResponses.Add(() => callback?.Invoke(true, null, null));
    }
}
