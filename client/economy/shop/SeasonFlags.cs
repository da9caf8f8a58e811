using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>Shows where a season takes place, with a flag for each of its grands prix.</summary>
internal static class SeasonFlags
{
    /// <param name="flags">The displayed flags. Previous ones are removed.</param>
    /// <param name="loaded">Called for each flag whose image has been loaded.</param>
    /// <returns>The number of flags.</returns>
    public static int Fill(
        List<Image> flags,
        GPEventSeasonDescription season,
        Image? model,
        SceneObject? container,
        PriorityLoad priority,
        Action<Sprite>? loaded = null
    )
    {
        Clear(flags);
        if (model == null || container == null)
            return 0;
        foreach (int uid in season.GPEventDescriptionUIDs)
        {
            if (GPEventHelper.GetEventDescription<GPEventDescription>(uid)?.GetFirstTrack(out _) is not { } track)
            {
                Logger.LogError(nameof(SeasonFlags), $"Can not find GPEvent for UID : {uid}");
                continue;
            }
            Image flag = EngineObject.Clone(model, container.Transform);
            flag.SceneObject.SetActive(true);
            flags.Add(flag);
            UIHelpers.LoadImage(track.FlagSpritePath, flag, loaded, typeof(SeasonFlags), priority);
        }
        return flags.Count;
    }

    public static void Clear(List<Image> flags)
    {
        foreach (Image flag in flags)
            if (flag != null)
                EngineObject.Destroy(flag.SceneObject);
        flags.Clear();
    }
}
