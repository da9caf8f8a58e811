using Zorvik.Kivo.Player;
using Zorvik.Kivo.Transition.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The strip on top of the main menu: who plays, how he stands, and what he has to spend.</summary>
public sealed class MainMenuHeader : Component
{
    [Authored] internal LoadingScreenPlayerPresentation _player = null!;
    [Authored] internal TextCounter _researchPointsText = null!, _ticketsNumberText = null!;

    /// <summary>Seconds.</summary>
    [Authored] internal float _countDuration = 1f;

    private KivoPlayerProfile? _playerProfile;

    public void Show() => SceneObject.SetActive(true);
    public void Hide() => SceneObject.SetActive(false);

    public void UpdateHeader()
    {
        Follow(GameManager.TryGetInstance?.PlayerProfile as KivoPlayerProfile);
        _player.Initialize(_playerProfile);
        if (_playerProfile is not { } player) return;
        SetResearchPointsValue((int)player.WalletProfile.ResourcePoints);
        SetTicketsNumber((int)player.WalletProfile.KivoTickets);
    }

    public void SetResearchPointsValue(int researchPoints) => Count(_researchPointsText, researchPoints);
    public void SetTicketsNumber(int ticketsNumber) => Count(_ticketsNumberText, ticketsNumber);

    /// <summary>The menu may know the player's standing already.</summary>
    protected override void OnFirstFrame()
    {
        if (Common.MainMenu.MainMenu.Current is { } menu) menu.PlayerProfileUpdated += UpdateHeader;
        UpdateHeader();
    }

    protected override void OnDestroy()
    {
        if (Common.MainMenu.MainMenu.Current is { } menu) menu.PlayerProfileUpdated -= UpdateHeader;
        Follow(null);
    }

    private void Follow(KivoPlayerProfile? player)
    {
        if (ReferenceEquals(player, _playerProfile)) return;
        if (_playerProfile is { } former) former.WalletProfile.PlayerWalletChangedEvent -= OnWalletChanged;
        if (player is not null) player.WalletProfile.PlayerWalletChangedEvent += OnWalletChanged;
        _playerProfile = player;
    }

    private void OnWalletChanged(float resourcePoints, float tickets, float xp, float oldCurrency1, float oldCurrency2, bool silent)
    {
        SetResearchPointsValue((int)resourcePoints);
        SetTicketsNumber((int)tickets);
    }

    private void Count(TextCounter counter, int amount)
    {
        if (counter.TargetValue != amount || !counter.IsInitialized) counter.ChangeValueOverTime(amount, _countDuration);
    }
}
