using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Protocol.Campaign;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>A chest from the map, large and closed until the player taps it. Without a reward it is stuck.</summary>
public sealed class ChestReward : Node, IControl
{
    private const float ClosedAt = 0.7f;
    private const float TimeToSee = 2.3f;

    private readonly Figure _chest = new(Figures.CampaignRewardChest) { Place = (348, 700, 384, 384) };
    private readonly Node _content = new() { Place = (340, 600, 400, 120), Scale = 0 };
    private readonly CampaignChestData? _data;
    private readonly Action _opened;
    [Inject] private readonly IAudioManager _audioManager = null!;
    private bool _canOpen;

    /// <param name="data">What is in it.</param>
    /// <param name="opened">Called when the player sees it.</param>
    public ChestReward(CampaignChestData? data, Action opened)
    {
        (_data, _opened, Anchor, TakesTouch) = (data, opened, Anchor.Stretch, true);
        _content.Children = data is null
            ? [new Label(Texts.CampaignChestErrorLabel) { Font = Fonts.Button, Place = (-200, 20, 800, 90) }]
            :
            [
                new Picture(IconOf(data.reward)) { Place = (20, 0, 120, 120) },
                new Label(StringFormatHelper.ConvertValueToThousedFormat(data.count)) { Font = Fonts.Title, Place = (150, 10, 320, 100) },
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
        if (_data is not null)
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

    private static PictureId IconOf(CampaignChestReward reward) => reward switch
    {
        CampaignChestReward.Food => Pictures.ResourceFood,
        CampaignChestReward.Energy => Pictures.IconEnergy,
        CampaignChestReward.PetExp => Pictures.ResourceExperience,
        _ => Pictures.IconCoin,
    };
}
