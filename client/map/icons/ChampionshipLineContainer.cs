/*
 * Shows a line between two races with an icon borrowed from a pool or set through SetIconInstance.
 * Initialize must run before a pooled line is first shown, because SetVisible hands the transforms
 * of both ends to the icon. Hiding gives a pooled icon back.
 */
using Map;

namespace Zorvik.UI;

/// <summary>The line from a race to another race that it unlocks.</summary>
public sealed class ChampionshipLineContainer
{
    private DaridIconPool<UIDaridIconLine, ChampionshipLineContainer>? _poolSystem;

    public UIDaridIconLine? LineIcon { get; private set; }
    public MapInfo? FollowedMapInfoStart { get; private set; }
    public MapInfo? FollowedMapInfoEnd { get; private set; }

    /// <summary>The championship that contains both races.</summary>
    public MapInfo? EventMapInfo { get; private set; }

    /// <param name="pool">Null if the line has its own icon.</param>
    public void Initialize(
        MapInfo eventMapInfo,
        MapInfo followedRaceStart,
        MapInfo followedRaceEnd,
        DaridIconPool<UIDaridIconLine, ChampionshipLineContainer>? pool
    )
    {
        EventMapInfo = eventMapInfo;
        FollowedMapInfoStart = followedRaceStart;
        FollowedMapInfoEnd = followedRaceEnd;
        _poolSystem = pool;
    }

    public void SetIconInstance(UIDaridIconLine lineIcon) => LineIcon = lineIcon;

    public void SetVisible(bool visible)
    {
        if (visible && LineIcon is null && _poolSystem is { } pool)
        {
            // A reused icon may still follow the ends of another line, so it is initialized again
            // here.
            LineIcon = pool.GetFreeObject(this);
            LineIcon.Initialize(FollowedMapInfoStart!.Transform, FollowedMapInfoEnd!.Transform);
        }
        if (LineIcon is not { } line || line == null)
            return;
        line.SceneObject.SetActive(visible);
        line.Canvas3d?.SceneObject.SetActive(visible);
        if (visible)
            InitializeSprite();
        else if (_poolSystem is { } owner)
        {
            // The pool may hand the icon out again at once, so it is hidden first. Keeping the
            // reference would let two containers drive one icon.
            owner.FreeObject(line);
            LineIcon = null;
        }
    }

    public void InitializeSprite()
    {
        if (LineIcon is not { } line || FollowedMapInfoStart is not { } start || FollowedMapInfoEnd is not { } end)
            return;
        // The end counts first: once it is open, the line is full even if the start is locked.
        if (!end.IsLocked)
            line.SetSpriteFull();
        else if (start.IsLocked)
            line.SetSpriteDisabled();
        else
            line.SetSpriteInter();
        // The calls above merely store a state, so the animation has to start after them.
        line.StartLineAnimation();
    }

    public void Delete()
    {
        if (LineIcon != null)
            EngineObject.Destroy(LineIcon.SceneObject);
        _poolSystem = null;
        FollowedMapInfoStart = null;
        FollowedMapInfoEnd = null;
        LineIcon = null;
    }
}
