/*
 * Plays one scene from its creation to its own destruction: the chest comes to rest, waits for a
 * tap, shows its content, and fades. A reward becomes a plate with the sum, while null leaves the
 * chest frozen and brings up an error text instead. Both ways run on the same clock and both call
 * the action from the constructor, so the caller must expect it without a reward too.
 */
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>A chest from the map, large and closed until the player taps it. Without a reward it is stuck.</summary>
public sealed class ChestReward : Node, IControl
{
    private const float ClosedAt = 0.7f;
    private const float HandAfter = 1.5f;
    private const float OpensAfter = 0.4f;
    private const float TimeToRead = 1.1f;
    private const float GoodsLeave = 1.2f;
    private const float FadeTime = 0.3f;

    private readonly PrizeNight _night = new(Glory.Prize, 892);
    private readonly Figure _chest = new(Figures.CampaignRewardChest) { Place = (300, 640, 480, 480) };
    private readonly Node _hand = new() { Place = (650, 990, 0, 0), Alpha = 0, Children = [new FingerPointer()] };
    private readonly Node _content;
    private readonly Action _opened;
    [Inject] private readonly IAudioManager _audioManager = null!;
    /// <summary>
    /// True from 0.7 seconds until the first tap that counts, so the chest opens just once and not
    /// while it is still moving.
    /// </summary>
    private bool _canOpen;

    /// <param name="reward">What is in it.</param>
    /// <param name="opened">Called when the player has seen it, and it may fly to the rest of what he has.</param>
    public ChestReward(RewardItem? reward, Action opened)
    {
        (_opened, Anchor, TakesTouch, FadesAsOne) = (opened, Anchor.Stretch, true, true);
        _content = reward is { } goods
            ? new SumPlate(RewardItemView.PictureOf(goods.Type), goods.Amount) { Place = (540, 1300, 0, 0) }
            : new Label(Texts.CampaignChestErrorLabel) { Font = Fonts.Button, Place = (140, 1190, 800, 90), Scale = 0 };
        Children = [_night, _chest, _content, _hand];
    }

    protected override void Created()
    {
        _night.Fall();
        _chest.Player.Play("active", 0, 0);
        Motions.Wait(ClosedAt, () => (_chest.Player.IsFrozen, _canOpen) = (true, true)).OwnedBy(this);
        // The hand owns its fade because a tap may destroy it before the delay is over: taps count
        // from 0.7 seconds, the hand starts to appear at 1.5.
        _hand.FadeTo(1, FadeTime, from: 0).SetDelay(HandAfter).OwnedBy(_hand);
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (!touch.IsClick || !_canOpen)
        {
            return;
        }

        _canOpen = false;
        _hand.Destroy();
        var show = Motions.Sequence();
        if (_content is SumPlate sum)
        {
            _chest.Player.IsFrozen = false;
            _audioManager.PlaySound(Sounds.ChestOpening);
            show.Wait(OpensAfter).Call(() => sum.Pop());
        }
        else
        {
            show.Append(_content.ScaleTo(1, OpensAfter, from: 0).SetEase(Ease.BackOut));
        }

        // Either branch has used 0.4 seconds so far. Counted from the tap, the action runs at 1.5,
        // the fade starts at 2.7 and the node is destroyed at 3.0.
        show.Wait(TimeToRead)
            .Call(_opened)
            .Wait(GoodsLeave)
            .Append(this.FadeTo(0, FadeTime, from: 1))
            .OwnedBy(this).OnComplete(Destroy);
    }
}
