/*
 * Shows a sum of energy, with a line of text only when the siege came too early, and then removes
 * itself. The constructor lays out both parts; Created chooses the wording and starts one
 * sequence, whose completion destroys the node. Whoever adds it needn't take it away.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Village;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>Tells the energy that comes with a siege, and why there is no siege if it came too early.</summary>
public sealed class SiegeConsolation : Node
{
    private const float TimeToRead = 1.9f;
    private const float PopTime = 0.3f;

    private readonly SumPlate _sum;
    private readonly Label _text = new(Texts.SlotSiegeEarlyText) { Font = Fonts.Button, Place = (80, 1290, 920, 90), Scale = 0 };
    [Inject(Optional = true)] private readonly VillageModel? _village;

    public SiegeConsolation(long energy, bool isTooEarly = true)
    {
        _text.Enabled = isTooEarly;
        Anchor = Anchor.Stretch;
        Children = [_text, _sum = new SumPlate(Pictures.IconEnergy, energy) { Place = (540, 1506, 0, 0) }];
    }

    protected override void Created()
    {
        // Without a village model, or with a village that isn't built yet, the text about the
        // early siege from the field stays.
        if (_village is { IsBuilt: true })
        {
            _text.SetKey(Texts.SlotSiegeRepairText);
        }

        // Text 0.3 s, reading 1.9 s, fading 0.3 s: about 2.5 s in all.
        Motions.Sequence()
            .Append(_text.ScaleTo(1, PopTime, from: 0).SetEase(Ease.BackOut))
            .Call(() => _sum.Pop())
            .Wait(TimeToRead)
            .Append(this.FadeTo(0, PopTime, from: 1))
            .OwnedBy(this).OnComplete(Destroy);
    }
}
