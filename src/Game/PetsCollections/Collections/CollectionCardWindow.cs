using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.PetsCollections.Collections;

/// <summary>Shows one card from near by.</summary>
public sealed class CollectionCardWindow : SpotlightWindow<CollectionCardWindow>, IWindowAnalytics
{
    private const float CardScale = 2.3f;
    private const float SwayTime = 2.6f;

    private readonly Node _root = new() { Scale = CardScale };

    public CollectionCardWindow(CombinedCollectionCardModel card)
        : base(Glory.Cards, lightHeight: 960)
    {
        Add(_root);
        _root.Add(new CardView(card.Rarity, card.Title, card.Sprite)).Uncover(card.Count.CurrentValue > 0 ? 1 : 0);
        Add(new Button(Buttons.Close) { Place = (884, 250, 124, 124), Pressed = () => Close() });
    }

    protected override void Begin()
    {
        _root.ScaleTo(CardScale, FadeTime * 1.5f, from: CardScale * 0.8f).SetEase(Ease.BackOut).OwnedBy(this);
        Motions.To(-2, 2, SwayTime, angle => _root.Rotation = angle).SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick)
        {
            Close();
        }
    }
}
