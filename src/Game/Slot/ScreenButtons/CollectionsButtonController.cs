using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.PetsCollections;
using R3;

namespace HoardQuest.Game.Slot.ScreenButtons;

/// <summary>Leads to the albums, and counts those that are full.</summary>
public sealed class CollectionsButtonController : FootButton
{
    private const float BadgeTime = 0.5f;

    private readonly Label _completedCollectionsText = new("0") { Font = Fonts.CaptionOnPicture, FontSize = 36, Anchor = Anchor.Center, Y = 2 };
    private readonly Picture _completedCollectionsTransform;
    [Inject(Optional = true)] private readonly ICombinedCollectionsModel? _collectionsModel;
    private Motion? _tween;
    private bool _isBadgeShown;

    public CollectionsButtonController()
        : base(318, Texts.NavCardsCaption, Icon(Pictures.IconCollections))
    {
        Add(_completedCollectionsTransform = new Picture(Pictures.HudBadge) { Place = (122, -4, 65, 65), Scale = 0, Children = [_completedCollectionsText] });
        Button.Clicked += () => OnClick?.Invoke();
    }

    public event Action? OnClick;

    protected override void Created() => _collectionsModel?.CollectedCollections.Subscribe(Count).AddTo(Lifetime);

    private void Count(int collected)
    {
        _completedCollectionsText.SetText($"{collected}");
        if (_isBadgeShown == collected > 0)
        {
            return;
        }

        _isBadgeShown = collected > 0;
        _tween?.Kill();
        _tween = _completedCollectionsTransform.ScaleTo(_isBadgeShown ? 1 : 0, BadgeTime)
            .SetEase(_isBadgeShown ? Ease.BackOut : Ease.QuadOut)
            .OwnedBy(this);
    }
}
