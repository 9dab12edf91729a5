/*
 * Turns an endless strip of symbols past a window and brings it to rest on a chosen one. All
 * movement goes through a single float, the position on the strip counted in symbols. Roll lets
 * Update push it on each frame, and Stop hands it over to a braking motion. Both draw through
 * Show, which stores the position and places a few reused pictures around it.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Slot;

/// <summary>One reel: a strip of symbols without an end, of which a window shows three.</summary>
public sealed class SlotReel : Node
{
    /// <summary>
    /// Four less than SymbolSize, so neighbouring symbols overlap slightly.
    /// </summary>
    private const float Spacing = 236;
    private const float SymbolSize = 240;
    private const float SymbolsPerSecond = 16;
    private const float BrakeTime = 0.7f;
    private const int Cells = 5;

    /// <summary>
    /// An entry's index is its place on the strip, so the order here is the order in which symbols
    /// pass.
    /// </summary>
    private static readonly (SlotType Type, PictureId Sharp, PictureId Blurred)[] Strip =
    [
        (SlotType.Energy, Pictures.SymbolEnergy, Pictures.SymbolEnergyBlurred),
        (SlotType.Chest, Pictures.SymbolChest, Pictures.SymbolChestBlurred),
        (SlotType.Defence, Pictures.SymbolShield, Pictures.SymbolShieldBlurred),
        (SlotType.Raid, Pictures.SymbolRaid, Pictures.SymbolRaidBlurred),
        (SlotType.Coins, Pictures.SymbolCoins, Pictures.SymbolCoinsBlurred),
        (SlotType.Attack, Pictures.SymbolAttack, Pictures.SymbolAttackBlurred),
        (SlotType.Duel, Pictures.SymbolDuel, Pictures.SymbolDuelBlurred),
        (SlotType.Campaign, Pictures.SymbolSiege, Pictures.SymbolSiegeBlurred),
        (SlotType.Bonus, Pictures.SymbolBonus, Pictures.SymbolBonusBlurred),
    ];

    private readonly Picture[] _cells = [.. Enumerable.Range(0, Cells).Select(_ => new Picture(Pictures.SymbolCoins))];
    [Inject] private readonly GameLoop _loop = null!;
    private float _position;
    private bool _isRolling;
    private Motion? _brake;

    /// <param name="first">The place on the strip at which the reel stands at first.</param>
    public SlotReel(int first = 0)
    {
        _position = first;
        Clips = true;
        Children = _cells;
    }

    public void Roll()
    {
        // A brake still running would write the position as well as Update.
        _brake?.Kill();
        _isRolling = true;
    }

    /// <summary>Comes to rest on a symbol.</summary>
    public Task Stop(SlotType symbol)
    {
        // Must come before the motion starts: it ends the steps in Update and makes Show pick the
        // sharp pictures.
        _isRolling = false;
        TaskCompletionSource stopped = new();
        int place = Array.FindIndex(Strip, entry => entry.Type == symbol);
        // At least half a strip ahead, so it brakes and never snaps.
        float least = _position + (Strip.Length / 2f);
        // The first place beyond least that holds the symbol. From position 7.2 to place 2, least
        // is 11.7 and the target 2 + 2 * 9 = 20.
        float target = place + (MathF.Ceiling((least - place) / Strip.Length) * Strip.Length);
        _brake = Motions.To(_position, target, BrakeTime, Show).SetEase(Ease.BackOut).OwnedBy(this).OnComplete(stopped.SetResult);
        return stopped.Task;
    }

    protected override void Created() => Show(_position);

    protected override void Update()
    {
        // The remainder keeps the position below nine after braking has carried it further; a
        // whole strip's jump can't be seen.
        if (_isRolling)
            Show((_position + (SymbolsPerSecond * _loop.Delta)) % Strip.Length);
    }

    private static int Wrap(int index) => ((index % Strip.Length) + Strip.Length) % Strip.Length;

    private void Show(float position)
    {
        _position = position;
        int middle = (int)MathF.Round(position);
        for (int i = 0; i < Cells; i++)
        {
            // At position 3.25 the cells hold 1 to 5, and symbol 3 lies 59 off the middle.
            int index = middle + i - (Cells / 2);
            var entry = Strip[Wrap(index)];
            _cells[i].Id = _isRolling ? entry.Blurred : entry.Sharp;
            float centre = (Height / 2) + ((position - index) * Spacing);
            _cells[i].Place = ((Width - SymbolSize) / 2, centre - (SymbolSize / 2), SymbolSize, SymbolSize);
        }
    }
}
