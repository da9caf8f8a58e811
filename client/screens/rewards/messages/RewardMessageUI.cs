using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Localization;
using Zorvik.UI;

namespace Rewards;

/// <summary>
/// The window for all types of rewards. The first press applies the rewards and starts the animations. The next press skips the animations.
/// </summary>
public sealed class RewardMessageUI : IRewardUI
{
    // Titles, contents and footers, indexed by delivery type. Each can be missing.
    [Authored(isOptional: true)]
    internal LocalizedRichText?[] _titles = [];

    [Authored(isOptional: true)]
    internal IRewardContent?[] _contentTemplates = [];

    [Authored(isOptional: true)]
    internal IRewardFooter?[] _footerTemplates = [];

    [Authored]
    internal UiRect _contentAnchor = null!;

    [Authored]
    internal UiRect _footerAnchor = null!;

    [Authored]
    internal Button _buttonNext = null!;

    [Authored]
    internal Button? _bigButtonNext;

    /// <summary>Background for social rewards and the loyalty programme. Hidden for all others.</summary>
    [Authored]
    internal Image? _staticBackground;

    [Authored]
    internal string _loyaltyProgramRewardBackgroundPath = "";

    [Authored]
    internal string _socialRewardBackgroundPath = "";

    [Authored]
    internal UIRewardDiapos? _rewardDiapos;

    /// <summary>A window with images has a fixed size. Without images, the height depends on the number of lines.</summary>
    [Authored]
    internal UiRect? _window;

    [Authored]
    internal Vector2 _sizeWithPictures;

    [Authored]
    internal Vector2 _singleLineSize;

    [Authored]
    internal float _lineHeight;

    /// <summary>A short bounce.</summary>
    [Authored]
    internal ClipPlayer? _punchAnim;

    // Contents and footers that were created from the templates, indexed by delivery type.
    private readonly IRewardContent?[] _contents = new IRewardContent?[(int)RewardDeliveryType.Count];
    private readonly IRewardFooter?[] _footers = new IRewardFooter?[(int)RewardDeliveryType.Count];

    public IRewardContent? CurrentContent =>
        _contents.ElementAtOrDefault(DeliveryTypeIndex) is { } content && content != null ? content : null;
    public IRewardFooter? CurrentFooter => _footers.ElementAtOrDefault(DeliveryTypeIndex) is { } footer && footer != null ? footer : null;
    public Button ButtonNext => _buttonNext;
    public Button? BigButtonNext => _bigButtonNext.Alive;
    public RewardDeliveryType DeliveryType => _message?.DeliveryType ?? RewardDeliveryType.Count;
    public int DeliveryTypeIndex => (int)DeliveryType;

    public override void Init(Message message)
    {
        base.Init(message);
        ShowTitle(message.RewardLists);
        ShowBackground(message.RewardLists);
        DestroyAll();
        _buttonNext.SceneObject.SetActive(true);
        Make(_contentTemplates, _contents, DeliveryTypeIndex, _contentAnchor);
        CurrentContent?.Show();
        CurrentContent?.Init(message, this);
        int moreLines = CurrentContent is IChampionshipRewardContent { UsedLines: > 1 and var lines } ? lines - 1 : 0;
        if (_window != null)
        {
            _window.SizeDelta = _rewardDiapos is { IsEmpty: true }
                ? _singleLineSize + new Vector2(0f, moreLines * _lineHeight)
                : _sizeWithPictures;
        }
        Make(_footerTemplates, _footers, DeliveryTypeIndex, _footerAnchor);
        CurrentFooter?.Init(message, this);
        // Hide the button if the league's footer has its own button to close the window.
        if (DeliveryType == RewardDeliveryType.League && CurrentFooter?.GetComponentInChildren<Button>() is not null)
            _buttonNext.SceneObject.SetActive(false);
    }

    public override void Show()
    {
        foreach (Transform child in Transform)
            child.SceneObject.SetActive(true);
        if (MenuContext is null)
            MenuContext.MenuContextManager.PushContext(new MenuContextRewardMessage(this, null));
        Punch();
        base.Show();
    }

    public override void Hide()
    {
        DestroyAll();
        foreach (Transform child in Transform)
            child.SceneObject.SetActive(false);
        _rewardDiapos?.UnLoadDiapos();
        MenuContext?.Leave();
        base.Hide();
    }

    public override void Next()
    {
        if (!IsRewardConsumed)
            ConsumeRewards();
        if (CurrentContent is not { } content || (content.GetAnimationQueuedCount() == 0 && !content.IsAnimating))
            Hide();
        else if (content.IsAnimating)
            content.SkipAnimations();
        else
            content.StartAnimations(OnAnimationFinished);
    }

    public void Punch()
    {
        if (_punchAnim != null)
            _punchAnim.Play();
    }

    // Create a hidden content or footer for each delivery type.

    public void InstantiateContentUIs() => MakeAll(_contentTemplates, _contents, _contentAnchor);

    public void InstantiateFooterUIs() => MakeAll(_footerTemplates, _footers, _footerAnchor);

    public void DestroyAllContents() => DestroyAll(_contents);

    public void DestroyAllFooters() => DestroyAll(_footers);

    public void DestroyAll()
    {
        DestroyAllContents();
        DestroyAllFooters();
    }

    protected override void OnDestroy()
    {
        DestroyAll();
        base.OnDestroy();
    }

    private static void DestroyAll<T>(T?[] made)
        where T : Component
    {
        foreach (T? each in made)
            if (each != null)
                Destroy(each.SceneObject);
        Array.Clear(made);
    }

    private static void MakeAll<T>(T?[] templates, T?[] made, UiRect anchor)
        where T : Component
    {
        DestroyAll(made);
        for (int type = 0; type < made.Length; type++)
        {
            Make(templates, made, type, anchor);
            made[type]?.SceneObject.SetActive(false);
        }
    }

    private static void Make<T>(T?[] templates, T?[] made, int type, UiRect anchor)
        where T : Component
    {
        if (templates.ElementAtOrDefault(type) is not { } template)
            return;
        made[type] = Clone(template, anchor);
        made[type]!.SceneObject.SetActive(true);
    }

    private void ShowTitle(RewardList[] lists)
    {
        foreach (LocalizedRichText? each in _titles)
            each?.SceneObject.SetActive(false);
        if (_titles.ElementAtOrDefault(DeliveryTypeIndex) is not { } title)
            return;
        title.SceneObject.SetActive(true);
        if (lists[0] is RewardListChallenge challenge)
            title.AddReplacementString("%%opponentNickname%%", challenge.OpponentNickname);
        else if (DeliveryType == RewardDeliveryType.Complete)
            title.SetUniqueId(FlashEventTools.IsDailyPrize(lists[0]) ? "REWARD_WON" : "REWARD_COMPLETE");
        else if (DeliveryType == RewardDeliveryType.Final && lists[0] is RewardListEvent list)
            title.AddReplacementString("%%championshipName%%", FindName(list.Event));
    }

    /// <summary>Returns the championship's name, or a general title if the catalog doesn't contain the event.</summary>
    private static string FindName(int championship) =>
        MapElementCatalog.Current is { } map && map.ContainsEvent(championship)
            ? map.FindMapElementEvent(championship)!.Name
            : LocalizationTools.GetText("REWARD_CHAMPIONSHIP");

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
            _staticBackground.Sprite = path.Length > 0 ? Resources.Load<Sprite>(path) : null;
            _staticBackground.SceneObject.SetActive(_staticBackground.Sprite is not null);
        }
        if (DeliveryType is not (RewardDeliveryType.Social or RewardDeliveryType.LoyaltyProgram))
            _rewardDiapos?.LoadDiapos(lists);
    }
}
