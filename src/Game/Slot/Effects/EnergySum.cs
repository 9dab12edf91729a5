/*
 * Pops up a won amount beside an energy icon, holds it and fades it out, 1.45 seconds in all, then
 * disables the node. Each call of Tell enables it and sets it opaque again, because the previous
 * run ended at alpha 0.
 */
using System.Globalization;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>Tells how much energy a spin has won, above the bar that has just filled.</summary>
public sealed class EnergySum : Node
{
    private const float TimeToRead = 0.9f;
    private const float PopTime = 0.25f;
    private const float FadeTime = 0.3f;

    private readonly GlyphNumber _number = new(130);
    private Motion? _show;

    public EnergySum()
    {
        Enabled = false;
        Children = [new Row { Spacing = -22, Children = [_number, new Picture(Pictures.IconEnergy) { Width = 124, Height = 124 }] }];
    }

    public void Tell(long energy)
    {
        _number.Text = string.Create(CultureInfo.InvariantCulture, $"+{energy}");
        (Enabled, Alpha) = (true, 1);
        // A run still going would fade the new number out and disable the node too early.
        _show?.Kill();
        _show = Motions.Sequence()
            .Append(this.ScaleTo(1, PopTime, from: 0.4f).SetEase(Ease.BackOut))
            .Wait(TimeToRead)
            .Append(this.FadeTo(0, FadeTime, from: 1))
            .OwnedBy(this)
            .OnComplete(() => Enabled = false);
    }
}
