/*
 * Places three figures and keeps them moving with two independent motions that start on creation.
 * A looping sequence gives each figure its clips at fixed times, while a chain of random waits
 * picks who blinks next. Both are owned by this node, which ties them to its life.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App;

/// <summary>The three on the title: they greet the player, look at each other, and blink, each in his own time.</summary>
public sealed class Company : Node
{
    private readonly Companion _cub = new(Figures.CompanyCub, new Vector2(214, 1434));
    private readonly Companion _raccoon = new(Figures.CompanyRaccoon, new Vector2(800, 1431)) { Always = "lantern" };
    private readonly Companion _corgi = new(Figures.CompanyCorgi, new Vector2(530, 1471));
    private readonly Companion[] _all;
    /// <summary>
    /// The fixed seed gives the same order of blinks and pauses on each run.
    /// </summary>
    private readonly Random _random = new(5);

    public Company()
    {
        Anchor = Anchor.Stretch;
        _all = [_cub, _raccoon, _corgi];
        Children = [.. _all];
    }

    protected override void Created()
    {
        Blink();
        // Times count from the start of a round. The last call comes at 14.4 and the wait adds
        // 2.6, so a round takes 17 seconds.
        Motions.Sequence()
            .InsertCall(0.8f, () => _cub.Do("wave"))
            .InsertCall(2.6f, () => _corgi.Do("hug"))
            .InsertCall(3.1f, () => _raccoon.Do("look"))
            .InsertCall(5.4f, () => _cub.Do("ears"))
            .InsertCall(6.6f, () => _raccoon.Do("lift"))
            .InsertCall(7.2f, () => _corgi.Do("look-right"))
            .InsertCall(9.6f, () => _cub.Do("look"))
            .InsertCall(10.2f, () => _corgi.Do("look-left"))
            .InsertCall(11.4f, () => _raccoon.Do("ears"))
            .InsertCall(13, () => _corgi.Do("ears"))
            .InsertCall(14.4f, () => _corgi.Do("hug"))
            .Wait(2.6f)
            .SetLoops(-1)
            .OwnedBy(this);
    }

    // One after the other, since three who blink at once look like puppets.
    private void Blink() =>
        Motions.Wait(0.6f + _random.NextSingle(), () =>
        {
            // The one picked skips the blink if he is busy with a clip, but the next wait, of 0.6
            // to just under 1.6 seconds, is started all the same.
            _all[_random.Next(_all.Length)].Blink();
            Blink();
        }).OwnedBy(this);
}
