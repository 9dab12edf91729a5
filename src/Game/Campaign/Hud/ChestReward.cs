using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Rewards;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>A chest from the map, large and closed until the player taps it. Without a reward it is stuck.</summary>
public sealed class ChestReward : Node, IControl
{
    private const float ClosedAt = 0.7f;
    private const float TimeToSee = 2.3f;

    private readonly Figure _chest = new(Figures.CampaignRewardChest) { Place = (348, 700, 384, 384) };
    private readonly Node _content = new() { Place = (340, 600, 400, 120), Scale = 0 };
    private readonly RewardItem? _reward;
    private readonly Action _opened;
    [Inject] private readonly IAudioManager _audioManager = null!;
    private bool _canOpen;

    /// <param name="reward">What is in it.</param>
    /// <param name="opened">Called when the player sees it.</param>
    public ChestReward(RewardItem? reward, Action opened)
    {
        (_reward, _opened, Anchor, TakesTouch) = (reward, opened, Anchor.Stretch, true);
        _content.Children = reward is not { } goods
            ? [new Label(Texts.CampaignChestErrorLabel) { Font = Fonts.Button, Place = (-200, 20, 800, 90) }]
            :
            [
                new Picture(RewardItemView.PictureOf(goods.Type)) { Place = (20, 0, 120, 120) },
                new Label(RewardItemView.TextOf(goods.Amount)) { Font = Fonts.Title, Place = (150, 10, 320, 100) },
            ];
        Children = [_chest, _content];
    }

    protected override void Created()
    {
        _chest.Player.Play("active", 0, 0);
        Motions.Wait(ClosedAt, () => (_chest.Player.IsFrozen, _canOpen) = (true, true)).OwnedBy(this);
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (!touch.IsClick || !_canOpen)
        {
            return;
        }

        (_canOpen, _chest.Player.IsFrozen) = (false, false);
        if (_reward is not null)
        {
            _audioManager.PlaySound(Sounds.ChestOpening);
        }

        _opened();
        Motions.Sequence()
            .Wait(ClosedAt / 2)
            .Append(_content.ScaleTo(1, 0.5f, from: 0).SetEase(Ease.BackOut))
            .Wait(TimeToSee)
            .Append(this.FadeTo(0, 0.5f, from: 1))
            .OwnedBy(this).OnComplete(Destroy);
    }
}
