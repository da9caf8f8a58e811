using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.UI;

namespace Rewards;

/// <summary>
/// The window for all kinds of rewards: a title, a background, what there is, and what can be done. The first press pays the player and lets the
/// amounts fly, the next one takes them there at once.
/// </summary>
public sealed class RewardMessageUI : IRewardUI
{
    // By delivery type. A type may lack any of them.
    [Authored(Optional = true)] internal LocalizedRichText?[] _titles = [];
    [Authored(Optional = true)] internal IRewardContent?[] _contentTemplates = [];
    [Authored(Optional = true)] internal IRewardFooter?[] _footerTemplates = [];
    [Authored] internal UiRect _contentAnchor = null!, _footerAnchor = null!;
    [Authored] internal Button _buttonNext = null!;
    [Authored(Optional = true)] internal Button? _bigButtonNext;

    /// <summary>For what comes from no championship.</summary>
    [Authored(Optional = true)] internal Image? _staticBackground;
    [Authored] internal string _loyaltyProgramRewardBackgroundPath = "", _socialRewardBackgroundPath = "";
    [Authored(Optional = true)] internal UIRewardDiapos? _rewardDiapos;

    private IRewardContent? _content;
    private IRewardFooter? _footer;

    public IRewardContent? CurrentContent => _content != null ? _content : null;
    public IRewardFooter? CurrentFooter => _footer != null ? _footer : null;
    public Button ButtonNext => _buttonNext;
    public Button? BigButtonNext => _bigButtonNext != null ? _bigButtonNext : null;
    public RewardDeliveryType DeliveryType => _message?.DeliveryType ?? RewardDeliveryType.Count;
    public int DeliveryTypeIndex => (int)DeliveryType;

    public override void Init(Message message)
    {
        base.Init(message);
        ShowTitle(message.RewardLists);
        ShowBackground(message.RewardLists);
        DestroyAll();
        _buttonNext.SceneObject.SetActive(true);
        _content = Make(_contentTemplates, _contentAnchor);
        CurrentContent?.Show();
        CurrentContent?.Init(message, this);
        _footer = Make(_footerTemplates, _footerAnchor);
        CurrentFooter?.Init(message, this);
        // Without another way out it stays.
        if (DeliveryType == RewardDeliveryType.League && CurrentFooter?.GetComponentInChildren<Button>() is not null) _buttonNext.SceneObject.SetActive(false);
    }

    public override void Show()
    {
        foreach (Transform child in Transform) child.SceneObject.SetActive(true);
        if (MenuContext is null) MenuContext.MenuContextManager.PushContext(new MenuContextRewardMessage(this, null));
        base.Show();
    }

    public override void Hide()
    {
        DestroyAll();
        foreach (Transform child in Transform) child.SceneObject.SetActive(false);
        _rewardDiapos?.UnLoadDiapos();
        MenuContext?.Leave();
        base.Hide();
    }

    public override void Next()
    {
        if (!IsRewardConsumed) ConsumeRewards();
        if (CurrentContent is not { } content || (content.GetAnimationQueuedCount() == 0 && !content.IsAnimating)) Hide();
        else if (content.IsAnimating) content.SkipAnimations();
        else content.StartAnimations(OnAnimationFinished);
    }

    protected override void OnDestroy()
    {
        DestroyAll();
        base.OnDestroy();
    }

    private void DestroyAll()
    {
        if (CurrentContent is { } content) Destroy(content.SceneObject);
        if (CurrentFooter is { } footer) Destroy(footer.SceneObject);
        (_content, _footer) = (null, null);
    }

    private T? Make<T>(T?[] templates, UiRect anchor) where T : Component
    {
        if (templates.ElementAtOrDefault(DeliveryTypeIndex) is not { } template) return null;
        T made = Clone(template, anchor);
        made.SceneObject.SetActive(true);
        return made;
    }

    private void ShowTitle(RewardList[] lists)
    {
        foreach (LocalizedRichText? each in _titles) each?.SceneObject.SetActive(false);
        if (_titles.ElementAtOrDefault(DeliveryTypeIndex) is not { } title) return;
        title.SceneObject.SetActive(true);
        if (lists[0] is RewardListChallenge challenge) title.AddReplacementString("%%opponentNickname%%", challenge.OpponentNickname);
        else if (DeliveryType == RewardDeliveryType.Final && lists[0] is RewardListEvent list && MapElementCatalog.Current is { } map && map.ContainsEvent(list.Event))
            title.AddReplacementString("%%championshipName%%", map.FindMapElementEvent(list.Event)!.Name);
    }

    private void ShowBackground(RewardList[] lists)
    {
        string path = DeliveryType switch
        {
            RewardDeliveryType.Social => _socialRewardBackgroundPath,
            RewardDeliveryType.LoyaltyProgram => _loyaltyProgramRewardBackgroundPath,
            _ => "",
        };
        if (_staticBackground != null)
        {
            _staticBackground!.Sprite = path.Length > 0 ? Resources.Load<Sprite>(path) : null;
            _staticBackground.SceneObject.SetActive(_staticBackground.Sprite is not null);
        }
        if (DeliveryType is not (RewardDeliveryType.Social or RewardDeliveryType.LoyaltyProgram)) _rewardDiapos?.LoadDiapos(lists);
    }
}
