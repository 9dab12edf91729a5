namespace HoardQuest.Engine.Injection;

/// <summary>The bindings of one container, in order of binding and by the types that find them.</summary>
internal sealed class BindingTable
{
    private readonly List<Binding> _all = [];
    private readonly Dictionary<Type, List<Binding>> _byContract = [];

    public void Add(Binding binding)
    {
        _all.Add(binding);
        foreach (var contract in binding.Contracts)
        {
            if (!_byContract.TryGetValue(contract, out var bindings))
            {
                _byContract[contract] = bindings = [];
            }

            bindings.Add(binding);
        }
    }

    public void Remove(Binding binding)
    {
        _all.Remove(binding);
        foreach (var contract in binding.Contracts)
        {
            _byContract[contract].Remove(binding);
        }
    }

    /// <summary>Removes the bindings that the type finds, or only those with the id. One that other types find stays for them.</summary>
    public void Remove(Type contract, string? id)
    {
        if (_byContract.TryGetValue(contract, out var bindings))
        {
            bindings.RemoveAll(binding => id is null || binding.Id == id);
            _all.RemoveAll(binding => !binding.Contracts.Any(other => _byContract[other].Contains(binding)));
        }
    }

    public void Clear()
    {
        _all.Clear();
        _byContract.Clear();
    }

    public Binding? Find(Type contract, string? id, out bool isAmbiguous)
    {
        Binding? found = null;
        isAmbiguous = false;
        if (_byContract.TryGetValue(contract, out var bindings))
        {
            foreach (var binding in bindings)
            {
                if (binding.Id == id)
                {
                    isAmbiguous = found is not null;
                    found ??= binding;
                }
            }
        }

        return found;
    }

    /// <summary>The first binding that fits, in order of binding.</summary>
    public Binding? First(Predicate<Binding> fits) => _all.Find(fits);
}
