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
public sealed class ChestRewardController : Node, IControl
{
    private const float ClosedAt = 0.7f;
    private const float HandAfter = 1.5f;
    private const float HandTime = 0.3f;
    private const float HoardTime = 0.5f;
    private const float ErrorTime = 0.4f;

    // The chest gives away what it holds and goes. Then the sum rises in its place.
    private const float ChestStays = 2.3f;
    private const float FadeTime = 1;
    private const float GrowTime = 0.5f;
    private const float RiseTime = 2;
    private const float Rise = 100;
    private const float TimeToRead = 0.2f;

    private readonly PrizeNight _night = new(Glory.Prize, 886);
    private readonly CoinMountain _hoard = new() { Enabled = false };
    private readonly Figure _chest = new(Figures.Chest1) { Place = (220, 566, 640, 640), Clip = "idle" };
    private readonly Node _hand = new() { Place = (690, 1040, 0, 0), Alpha = 0, Children = [new FingerPointer()] };
    private readonly Node _content;
    private readonly Action _opened;
    private readonly bool _isMoney;
    [Inject] private readonly IAudioManager _audioManager = null!;
    private bool _canOpen;

    /// <param name="reward">What is in it.</param>
    /// <param name="opened">Called after the player's tap, when the reward may fly away.</param>
    public ChestRewardController(RewardItem? reward, Action opened)
    {
        (_opened, Anchor, TakesTouch, FadesAsOne) = (opened, Anchor.Stretch, true, true);
        _content = reward is { } goods
            ? new SumPlate(RewardItemView.PictureOf(goods.Type), $"{goods.Amount}") { Place = (540, 886, 0, 0) }
            : new Label(Texts.CampaignChestErrorLabel) { Font = Fonts.Button, Place = (140, 1240, 800, 90), Scale = 0 };
        _isMoney = reward?.Type == ResourceType.Coins;
        _night.Add(_hoard);
        Children = [_night, _chest, _content, _hand];
    }

    protected override void Created()
    {
        _night.Fall();
        _chest.ScaleTo(1, ClosedAt, from: 0.3f).SetEase(Ease.BackOut).OwnedBy(this).OnComplete(() => _canOpen = true);
        _hand.FadeTo(1, HandTime, from: 0).SetDelay(HandAfter).OwnedBy(_hand);
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (!touch.IsClick || !_canOpen)
        {
            return;
        }

        _canOpen = false;
        _hand.Destroy();
        _opened();
        var show = Motions.Sequence();
        if (_content is SumPlate sum)
        {
            _chest.Player.Play("open");
            _chest.Player.Queue("loop");
            _audioManager.PlaySound(Sounds.ChestOpening);
            if (_isMoney)
            {
                RaiseHoard();
            }

            float start = sum.Y;
            show.Wait(ChestStays)
                .Append(_chest.FadeTo(0, FadeTime, from: 1))
                .Call(sum.Sparkle)
                .Append(Motions.To(start, start + Rise, RiseTime, y => sum.Y = y))
                .Join(sum.ScaleTo(1, GrowTime, from: 0))
                .Wait(TimeToRead);
        }
        else
        {
            _content.ScaleTo(1, ErrorTime, from: 0).SetEase(Ease.BackOut).OwnedBy(this);
            show.Wait(ChestStays);
        }

        show.Append(this.FadeTo(0, FadeTime, from: 1)).OwnedBy(this).OnComplete(Destroy);
    }

    private void RaiseHoard()
    {
        float rests = _hoard.Y;
        _hoard.Enabled = true;
        Motions.To(rests - _hoard.Height, rests, HoardTime, y => _hoard.Y = y).OwnedBy(_hoard);
        _hoard.Cheer(isAside: true);
    }
}
