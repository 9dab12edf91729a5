using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot.Reels;

/// <summary>
/// Lets bonus symbols pass for ordinary ones while no event gives them a meaning: never for coins or a chest, and never
/// for anything that would make a pair with its neighbours or with the other reels.
/// </summary>
internal static class BonusIcons
{
    public static void Dress(IReadOnlyList<SlotListContainerController> reels, SlotType[] targets, Random random)
    {
        if (!targets.Contains(SlotType.Bonus))
        {
            return;
        }

        HashSet<SlotType> excluded = [.. targets, SlotType.FakeRaid, SlotType.FakeAttack, SlotType.Chest, SlotType.Coins];
        for (int i = 0; i < targets.Length; i++)
        {
            if (targets[i] == SlotType.Bonus && Choose(reels[i].View.List, excluded, random) is { } choice)
            {
                reels[i].View.List.Icons[SlotType.Bonus].Look = choice.Look;
                excluded.Add(choice.Type);
            }
        }
    }

    private static SlotIconView? Choose(SlotListView strip, HashSet<SlotType> excluded, Random random)
    {
        var images = strip.Images;
        int place = images.Index().First(image => image.Item.Type == SlotType.Bonus).Index;
        var above = images[(place + 1) % images.Count].Look;
        var below = images[(place + images.Count - 1) % images.Count].Look;
        SlotIconView[] candidates = [.. images.Where(icon => !excluded.Contains(icon.Type) && icon.Look != above && icon.Look != below)];
        return candidates.Length > 0 ? candidates[random.Next(candidates.Length)] : null;
    }
}
