using HoardQuest.Engine.Drawing;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.Slot.Reels;

/// <summary>
/// Chooses what the bonus symbols look like. During an event they show its chip. Otherwise they land as ordinary symbols that don't look
/// like a win: never as coins or a chest, and never as one of a pair.
/// </summary>
public sealed class BonusIcons : IDisposable
{
    private readonly IReadOnlyList<SlotListContainerController> _reels;
    private readonly SlotMachineLook _look;
    private readonly IGameEventsManager _events;
    private readonly Random _random;
    private readonly CompositeDisposable _subscriptions = [];

    public BonusIcons(IReadOnlyList<SlotListContainerController> reels, SlotMachineLook look, IGameEventsManager events, Random random)
    {
        (_reels, _look, _events, _random) = (reels, look, events, random);
        UpdateBonusIcon(_look.DefaultChipIcon);
        _events.ActiveGameEvents.Removed.Where(_ => !HasEvent)
            .Subscribe(_ => UpdateBonusIcon(_look.DefaultChipIcon))
            .AddTo(_subscriptions);
        _events.PrimaryGameEventStream.Where(_ => HasEvent)
            .Subscribe(name => UpdateBonusIcon(GameEventIconRecord.Of(name)?.ChipIcon ?? _look.DefaultChipIcon))
            .AddTo(_subscriptions);
    }

    private bool HasEvent => _events.ActiveGameEvents.Count > 0;

    /// <summary>Disguises the bonus symbols among the three on which the reels are going to stop, unless an event runs.</summary>
    public void UpdateBonusIcons(params IReadOnlyList<SlotType> targets)
    {
        if (HasEvent || !targets.Contains(SlotType.Bonus))
        {
            return;
        }

        HashSet<SlotType> excluded = [.. targets, SlotType.FakeRaid, SlotType.FakeAttack, SlotType.Chest, SlotType.Coins];
        for (int i = 0; i < targets.Count; i++)
        {
            if (targets[i] == SlotType.Bonus && GetRandomIcon(_reels[i].View.List, excluded) is { } choice)
            {
                _reels[i].View.List.Icons[SlotType.Bonus].Look = choice.Look;
                excluded.Add(choice.Type);
            }
        }
    }

    public void Dispose() => _subscriptions.Dispose();

    private void UpdateBonusIcon(PictureId chip)
    {
        foreach (var reel in _reels)
        {
            reel.View.List.Icons[SlotType.Bonus].Look = new SlotIconLook(chip, Pictures.SymbolBonusBlurred);
        }
    }

    private SlotIconView? GetRandomIcon(SlotListView strip, HashSet<SlotType> excluded)
    {
        var images = strip.Images;
        int place = images.Index().First(static image => image.Item.Type == SlotType.Bonus).Index;
        var above = images[(place + 1) % images.Count].Look;
        var below = images[(place + images.Count - 1) % images.Count].Look;
        SlotIconView[] candidates = [.. images.Where(icon => !excluded.Contains(icon.Type) && icon.Look != above && icon.Look != below)];
        return candidates.Length > 0 ? candidates[_random.Next(candidates.Length)] : null;
    }
}
