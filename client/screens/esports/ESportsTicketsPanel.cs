using Network;
using SeasonalContent;
using Zorvik.Network;

namespace Zorvik.UI;

/// <summary>Shows the player's tickets for an e-sports event. Each race costs one ticket. Tickets are refilled over time.</summary>
public sealed class ESportsTicketsPanel : Component
{
    [Authored]
    internal Label? _currentTicketsText;

    [Authored]
    internal Label? _maxTicketsText;

    [Authored]
    internal Label? _nextRefillText;

    // The first is shown if no tickets are left, the second otherwise.
    [Authored]
    internal SceneObject? _goToCashShopPanel;

    [Authored]
    internal SceneObject? _ticketsNumberPanel;

    private ESportsEventDescription? _contest;

    public SceneObject? GoToCashShopPanel => _goToCashShopPanel;
    public SceneObject? TicketsNumberPanel => _ticketsNumberPanel;

    /// <summary><see cref="DateTime.MinValue"/> until the services have sent the time of the last refill.</summary>
    public DateTime NextRefillTime { get; private set; } = DateTime.MinValue;

    public void Init(ESportsEventAgent agent)
    {
        _contest = agent.ContentDescription as ESportsEventDescription;
        if (_contest is null)
            return;
        if (_maxTicketsText != null)
            _maxTicketsText.Text = $"{_contest.MaxTickets}";
        Show(_contest.InitialTickets);
        if (INetworkManager.HasInstance)
            INetworkManager.GetNetworkService<QuorSeasonalService>()?.PerformUpdateRefillESportsTickets(_contest, OnTicketsReceived);
    }

    /// <summary>Bound to the button for players without tickets.</summary>
    public void AccessCashShop() => CashShopManager.TryGetInstance?.DisplayCashShop();

    private void OnTicketsReceived(bool isSuccess, int tickets, DateTime lastRefill)
    {
        if (!isSuccess || _contest is null)
            return;
        NextRefillTime = lastRefill > DateTime.MinValue ? lastRefill.AddMinutes(_contest.RefillTicketFrequency) : DateTime.MinValue;
        Show(tickets);
    }

    private void Show(int tickets)
    {
        if (_currentTicketsText != null)
            _currentTicketsText.Text = $"{tickets}";
        if (_nextRefillText != null)
        {
            _nextRefillText.Text =
                NextRefillTime > ZorvikTime.UtcNow
                    ? Map.MapUtils.GetRemainTimeString(ZorvikTime.UtcNow, NextRefillTime, useSimpleTimeCode: true)
                    : "";
        }
        if (_goToCashShopPanel != null)
            _goToCashShopPanel.SetActive(tickets == 0);
        if (_ticketsNumberPanel != null)
            _ticketsNumberPanel.SetActive(tickets > 0);
    }
}
