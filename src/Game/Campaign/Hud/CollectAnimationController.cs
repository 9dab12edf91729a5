using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Touch;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>The tower with the taxes of all cities; it stands there while there is something in it.</summary>
public sealed class CollectAnimationController : ClickListener, IControl
{
    private const float LeaveTime = 0.3f;

    private readonly Figure _tower = new(Figures.CampaignTax) { Anchor = Anchor.Stretch, Clip = "idle" };
    private readonly Label _amount = new("") { Font = Fonts.Counter, FontSize = 38, Place = (12, 0, 196, 54) };

    [Inject] private readonly IAudioManager _audio = null!;
    private Motion? _leaving;

    public CollectAnimationController()
    {
        Children =
        [
            _tower,
            new Picture(Pictures.CampaignName) { Place = (-10, 170, 220, 56), Unit = 1.08f, Children = [_amount] },
            new Label(Texts.NavTaxesCaption) { Font = Fonts.CaptionOnPicture, Place = (-10, 244, 220, 40) },
        ];
        Enabled = false;
        Clicked += () => _audio.PlaySound(Sounds.ButtonOnclick);
    }

    /// <summary>Whether the taxes are being collected.</summary>
    public bool CollectionStart { get; private set; }

    public void Reinit(long taxes)
    {
        if (CollectionStart)
        {
            return;
        }

        _leaving?.Kill();
        if (taxes == 0)
        {
            _leaving = this.ScaleTo(0, LeaveTime).SetEase(Ease.BackIn).OwnedBy(this).OnComplete(() => Enabled = false);
            return;
        }

        (Enabled, Scale) = (true, 1);
        _tower.Player.Play("idle");
        _amount.Text = StringFormatHelper.ConvertValueToThousedFormat(taxes);
    }

    /// <summary>Where the coins leave it, in the window.</summary>
    public Microsoft.Xna.Framework.Vector2 Top => ToWindow(new(0, Height * 0.3f));

    /// <summary>Begins a collection. Nothing is seen of it until the coins come.</summary>
    public void Ask() => CollectionStart = true;

    /// <summary>Throws the coins out of the tower, which is empty then.</summary>
    public void Collect()
    {
        _tower.Player.Play("active");
        _amount.Text = "0";
    }

    /// <summary>Ends the collection, and shows the taxes that there are now.</summary>
    public void End(long taxes)
    {
        CollectionStart = false;
        Reinit(taxes);
    }
}
