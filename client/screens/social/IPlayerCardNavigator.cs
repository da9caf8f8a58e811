namespace Zorvik.UI;

/// <summary>A menu that lists players on cards. Only visible cards exist.</summary>
public abstract class IPlayerCardNavigator<TPlayerInfo, TCard> : IMenu
    where TCard : IPlayerCardItem
{
    [Authored]
    internal GridLayoutGroupDynamic _gridLayout = null!;

    private bool _isShown = true;
    private TPlayerInfo[]? _playersInfo;

    public GridLayoutGroupDynamic GridLayout => _gridLayout;

    public override void Show()
    {
        base.Show();
        _isShown = true;
    }

    public override void Hide()
    {
        base.Hide();
        _isShown = false;
    }

    public void Reset()
    {
        Hide();
        _playersInfo = null;
    }

    public void Refresh() => _gridLayout.Reinit(keepPosition: false);

    public virtual void Init() => Refresh();

    public virtual void OnCellInit(TCard cell, int position) => cell.Init(_playersInfo![position]);

    public virtual void OnCellDeactivate(TCard cell, int position) => cell.Deactivate(_playersInfo![position]);

    public virtual void SetPlayersInfo(TPlayerInfo[] playersInfo)
    {
        // Let the cards release the resources of their players.
        Fill(0);
        _playersInfo = playersInfo;
        Fill(playersInfo.Length);
        if (_isShown)
            Show();
    }

    /// <summary>Replaces the players without releasing the resources of the cards.</summary>
    public virtual void SwitchPlayersInfo(TPlayerInfo[] newPlayersInfo)
    {
        _gridLayout.DeInitCell -= OnDeInitCell;
        SetPlayersInfo(newPlayersInfo);
        _gridLayout.DeInitCell += OnDeInitCell;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _gridLayout.InitCell += OnInitCell;
        _gridLayout.DeInitCell += OnDeInitCell;
        Init();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (_gridLayout == null)
            return;
        _gridLayout.InitCell -= OnInitCell;
        _gridLayout.DeInitCell -= OnDeInitCell;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _playersInfo = null;
    }

    private void Fill(int count)
    {
        _gridLayout.NbVirtualChildren = count;
        _gridLayout.Reinit(keepPosition: false);
    }

    private void OnInitCell(UiRect cell, int position)
    {
        if (!IsKnown(position))
            return;
        if (cell.GetComponent<TCard>() is { } card)
            OnCellInit(card, position);
        else
            Log.Error($"{cell.Name} has no {typeof(TCard).Name}", cell);
    }

    private void OnDeInitCell(UiRect cell, int position)
    {
        if (IsKnown(position) && cell.GetComponent<TCard>() is { } card)
            OnCellDeactivate(card, position);
    }

    private bool IsKnown(int position) => _playersInfo is { } players && (uint)position < (uint)players.Length;
}
